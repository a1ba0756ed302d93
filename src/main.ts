import { createPinia } from 'pinia'
import { createApp } from 'vue'
import loaders from 'virtual:pages'
import App from './App.vue'
import PageState from './components/PageState/index.vue'
import PlainPage from './components/PlainPage/index.vue'
import { pageTable } from './pageTable'
import { startPages } from './platform/pages'
import './styles/tokens.css'
import './styles/base.css'

startPages(pageTable, { loaders, missing: PlainPage, waiting: PageState })
createApp(App).use(createPinia()).mount('#app')
