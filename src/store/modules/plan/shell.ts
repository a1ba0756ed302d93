interface ServiceNavItem {
  name: string
  path: string
  icon: string
  active_icon: string
  fontIcon: string
  typeNum: number
}

const tab = (name: string, typeNum: number, page: string, fontIcon: string, icons: [string, string]) => ({
  name,
  path: `/pages/${page}/index`,
  icon: `/static/img/tabbar/${icons[0]}`,
  active_icon: `/static/img/tabbar/${icons[1]}`,
  fontIcon,
  typeNum,
})

/** What the shell reads of the store and nothing ever changes. */
export const shell = {
  serviceNav: [
    tab('消息', 1, 'news', 'icon-liaotian-04', ['message.svg', 'messageactive.svg']),
    tab('计划', 2, 'plan', 'icon-jihua', ['plan.png', 'planactive.png']),
    tab('工作台', 4, 'staging', 'icon-gengduo1', ['staging.png', 'stagingactive.png']),
    tab('我的', 5, 'my', 'icon-wode', ['me.png', 'meactive.png']),
  ] as readonly ServiceNavItem[],
  /** The kinds of tab that show the bar. */
  navConfig: [1, 2, 3, 4, 5, 6] as readonly number[],
  backlogTotal: 14,
  windowWidth: 430,
  windowHeight: 919,
  windowActive: true,
  windowScrollY: 0,
  windowTouch: true,
  windowLandscape: false,
  windowPortrait: true,
}
