import type { Page } from 'playwright-core'
import { top, type Stop } from '../stop.ts'

const tab = (name: string) => (phone: Page) => top(phone).getByRole('tab', { name }).tap()

export default [
  { path: 'pages/staging/tower/index' },
  { path: 'pages/staging/tower/index', about: 'alarms', steps: tab('报警统计') },
  { path: 'pages/staging/tower/index', about: 'cameras', steps: tab('视频监控') },
  { path: 'pages/staging/lift/index' },
  { path: 'pages/staging/smart/index', about: 'alarms', steps: tab('报警统计') },
  { path: 'pages/staging/Edgeprotection/index', about: 'alarms', steps: tab('报警统计') },
  { path: 'pages/staging/Unloading/index', about: 'cameras', steps: tab('视频监控') },
] satisfies Stop[]
