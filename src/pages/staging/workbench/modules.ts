import { latestOnly } from '@/composables/latest'
import { whyOf } from '@/functions/modals'
import { toast, whileLoading } from '@/platform/feedback'
import { push, type QueryInput } from '@/platform/pages'
import { currentProject, useProjectStore, type Project } from '@/store/modules/project'
import type { WorkbenchMenuItem } from '@/utils/api/workbench'
import { stillHere } from '@/utils/app'

/** Where an entry of the menu leads, and what its page is told of the project. */
export function moduleTarget(
  { text, path }: Pick<WorkbenchMenuItem, 'text' | 'path'>,
  { projectId, projectName, commentId }: Project,
): [path: string, query?: QueryInput] {
  if (text === '智能安全帽') return ['/pages/staging/Safety/Safety', { projectId }]
  if (text === '视频监控') return ['/pages/staging/videMonitoring/index']
  if (text === '进场管理' && !commentId) {
    return ['/pages/circle/install/IncreaseEnterpriseF', { projectId, commentId }]
  }
  if (!path) return ['']
  return path.includes('?') ? [path] : [path, { projectId, commentId, projectName }]
}

const begin = latestOnly()

export async function openModule(entry: WorkbenchMenuItem) {
  const [isLatest, here] = [begin(), stillHere()]
  const { switching } = useProjectStore()
  // After a switch the project takes a while: people tap again, or go elsewhere.
  const project = await whileLoading(currentProject()).catch((reason) => toast(whyOf(reason)))
  if (!project) return
  // The switch has failed, and they meant the other project.
  if (switching && switching !== project.projectId) return
  if (isLatest() && here() && !push(...moduleTarget(entry, project))) toast('该功能暂未开放')
}
