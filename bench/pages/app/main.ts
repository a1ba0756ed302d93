/* The app's own frame and runtime, with two pages that the product doesn't have. */
import { createApp } from 'vue'
import App from '@/App.vue'
import PageState from '@/components/frame/PageState/index.vue'
import { push, startPages } from '@/platform/pages'
import '@/styles/tokens.css'
import '@/styles/base.css'

startPages(
  [
    { path: 'tiles', meta: { isEntry: true, isTabBar: true, style: 'custom' } },
    { path: 'rows', meta: { titleText: '塔吊监控' } },
    { path: 'more', meta: { titleText: '更多' } },
  ],
  {
    loaders: {
      tiles: () => import('./TilesPage.vue'),
      rows: () => import('../Rows.vue'),
      more: () => import('./TilesPage.vue'),
    },
    missing: PageState,
    waiting: PageState,
  },
)
createApp(App).mount('#app')

/** So many open pages, with tiles on the top one. */
function fillUp(pages = 20) {
  for (let page = 0; page < pages - 2; page++) push('/rows')
  push('/more')
}
Object.assign(window, { fillUp })
