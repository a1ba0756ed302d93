/*
 * Checks where menu entries lead. Some names override the path they come with, and the rest keep
 * theirs.
 */
import { expect, test } from 'vitest'
import { moduleTarget } from './modules'

const project = { projectId: '7', projectName: '一号 & 二号', identityType: '1', projectUserId: 'u' }
const all = { projectId: '7', projectName: '一号 & 二号' }

// A path that already has a query goes out unchanged, without the project. The same entry 进场管理
// leads to its own path with a community, and to another page without one.
test.each([
  [
    '塔吊监控',
    '/pages/staging/tower/index',
    'c1',
    ['/pages/staging/tower/index', { ...all, commentId: 'c1' }],
  ],
  ['施工日志', '/pages/apply/dynamicModel/index?id=3', 'c1', ['/pages/apply/dynamicModel/index?id=3']],
  ['智能安全帽', '/pages/x', 'c1', ['/pages/staging/Safety/Safety', { projectId: '7' }]],
  ['视频监控', '/pages/x?a=1', 'c1', ['/pages/staging/videMonitoring/index']],
  ['进场管理', '/pages/entry', 'c1', ['/pages/entry', { ...all, commentId: 'c1' }]],
  [
    '进场管理',
    '/pages/entry',
    '',
    ['/pages/circle/install/IncreaseEnterpriseF', { projectId: '7', commentId: '' }],
  ],
])('%s at %s, community "%s"', (text, path, commentId, target) => {
  expect(moduleTarget({ text, path }, { ...project, commentId })).toEqual(target)
})
