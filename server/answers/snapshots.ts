/*
 * Keeps the snapshot reports of each project in memory and answers the list and save calls. Both
 * work on the same map, where a project's newest report comes first, so a saved one shows at the
 * top of page one.
 */
import type { SnapshotReport, randomList } from '@/utils/api/inspections'
import { addressesIn, answers, refuse, slice, textOf, type ReplyTo } from '../answers.ts'
import { photoOf } from '../site/photos.ts'
import { ago, timeText } from '../site/time.ts'

const said = [
  '食堂门口的积水一直没人清理，容易滑倒。',
  '建议在2号楼入口加一盏灯，早班时太暗。',
  '材料堆得太高，旁边就是通道。',
  '今天的样板间做得很好，给瓦工班点赞！',
  '配电箱旁边堆了杂物。',
]

/** What people noticed, by project; the newest first. */
const reports = new Map<string, SnapshotReport[]>([
  [
    '2001',
    Array.from({ length: 23 }, (_, at) => ({
      content: said[at % said.length] ?? '',
      // Old reports hold records in place of addresses.
      medias:
        at % 3 ? [photoOf('site', at)] : [{ pic: photoOf('materials', at) }, { pic: photoOf('box', at) }],
      userName: at % 4 ? '匿名用户' : '林晓',
      logTime: timeText(ago({ hours: 5 + at * 9 })),
    })),
  ],
])

const path = '/app-api/quality-safety/snapshot'

export default answers({
  // The page size is fixed at 10 whatever the body says, and a project without reports gives an
  // empty list.
  [`POST ${path}/list`]: ({ body }): ReplyTo<typeof randomList> =>
    slice(reports.get(textOf(body.projectId)) ?? [], { page: body.page, size: 10 }),
  [`POST ${path}/save`]: ({ body, me }) => {
    const projectId = textOf(body.projectId)
    // Blank content is refused before anything is stored. The reporter stays anonymous unless
    // hideName is exactly 'N'.
    const report = {
      content: textOf(body.content).trim() || refuse('请填写建议内容'),
      medias: addressesIn(body.medias),
      userName: body.hideName === 'N' ? me.name : '匿名用户',
      logTime: timeText(),
    }
    reports.set(projectId, [report, ...(reports.get(projectId) ?? [])])
  },
})
