import { computed, shallowRef } from 'vue'
import { withBacklog } from './tabs'
import { onShow, usePage } from '@/platform/pages'
import { usePlanStore } from '@/store/modules/plan'

/** What a page gives its tab bar: `<wk-tabbar v-model="footerIndex" :list="mixinFooterNav" />`. */
export function tabbar() {
  const plan = usePlanStore()
  const page = usePage()
  const ownTab = () => plan.serviceNav.findIndex((tab) => tab.path === `/${page.route}`)

  const mixinFooterNav = computed(() => withBacklog(plan.serviceNav, plan.backlogTotal))
  const footerIndex = shallowRef(ownTab())
  // A tap marks the tab that it leads to. When this page shows again, its own is marked.
  onShow(() => void (footerIndex.value = ownTab()))

  const activeTabItem = computed(() => mixinFooterNav.value[footerIndex.value])
  const showTabbar = computed(() => plan.navConfig.includes(activeTabItem.value?.typeNum ?? -1))
  return { mixinFooterNav, footerIndex, activeTabItem, showTabbar }
}
