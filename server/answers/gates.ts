/*
 * Lists the gates of the caller's current project and handles the face jobs that send people's
 * photos to those gates or delete them there. Updates and deletions are queued as commands, which
 * the job list then shows with their present state and which can be tried again. A new photo for a
 * member can be uploaded as well.
 */
import type { DeleGate, gateList, listEquipmentOnline, reqFaceRecord, UpGate } from '@/utils/api/gates'
import { answers, recordsOf, refuse, slice, textOf, type Ask, type ReplyTo } from '../answers.ts'
import {
  command,
  isOnline,
  jobsNow,
  nameOf,
  stateOf,
  states,
  tryAgain,
  type FaceJob,
} from '../site/faceJobs.ts'
import { storeFile } from '../site/files.ts'
import { gatesOf } from '../site/gates.ts'
import { administers, currentMembership, memberOf } from '../site/memberships.ts'
import { personOf, type Person } from '../site/people.ts'
import { timeText } from '../site/time.ts'

const listOf = <T>(rows: readonly T[], ask: Record<string, unknown>) => ({
  list: slice(rows, ask),
  count: rows.length,
})
/** The calls about gates name no project: they mean the current one. */
const gatesAround = (me: Person) => gatesOf(currentMembership(me)?.projectId ?? '')

/**
 * Queues one command for each pair of person and gate: 3 people and 2 gates make 6.
 */
function queue({ me, body }: Ask, kind: FaceJob['kind']) {
  // A refusal throws, so nothing is queued for someone who does not administer the current
  // project.
  if (!administers(me, currentMembership(me)?.projectId)) refuse('没有权限')
  for (const person of recordsOf(body.personnels)) {
    for (const gate of recordsOf(body.equipments)) command(person.userId, gate.equipmentSn, kind)
  }
  return null
}

export default answers({
  'POST /project-api/project-equipment/list': ({ me, body }): ReplyTo<typeof gateList> =>
    listOf(
      gatesAround(me).map(({ serial, name }) => ({ id: serial, equipmentSn: serial, equipmentName: name })),
      body,
    ),
  'POST /project-api/project-equipment/listEquipmentOnline': ({
    me,
    body,
  }): ReplyTo<typeof listEquipmentOnline> =>
    listOf(
      gatesAround(me).map((gate) => ({ id: gate.serial, online: isOnline(gate) ? '在线' : '离线' })),
      body,
    ),
  'POST /project-api/project-personnel-equipment-access/face-update-batch': (ask): ReplyTo<typeof UpGate> =>
    queue(ask, 'update'),
  'POST /project-api/project-personnel/face-delete-batch': (ask): ReplyTo<typeof DeleGate> =>
    queue(ask, 'delete'),
  'POST /project-api/project-personnel/new-jobs-list': ({ me, body }): ReplyTo<typeof reqFaceRecord> => {
    // Jobs are matched by the gate object itself, which confines the list to gates of the current
    // project.
    const own = new Set(gatesAround(me))
    const kind = textOf(body.updateOrDelete)
    // The status in the body is an index into states, while the answer carries the state's text.
    // An index outside states finds nothing; without a kind both updates and deletions are listed.
    const found = jobsNow().filter(
      (job) =>
        own.has(job.gate) && stateOf(job) === states[Number(body.status)] && (!kind || job.kind === kind),
    )
    const rows = found.map((job) => ({
      id: job.id,
      userName: nameOf(job),
      status: stateOf(job),
      msg: stateOf(job) === '处理失败' ? '闸机未能识别照片中的人脸' : '',
      updateOrDelete: job.kind === 'update' ? '下发' : '删除',
      createTime: timeText(job.createdAt),
      equipmentName: job.gate.name,
    }))
    return listOf(rows, body)
  },
  'POST /project-api/project-personnel/face-retry': ({ body }) =>
    tryAgain(body.id) ? null : refuse('指令不存在'),
  'POST /project-api/project-personnel/upload-update-pic/:id': ({ me, params, files: [photo] }) => {
    // The id in the path names a membership, not a person. The permission is checked against that
    // member's project, which need not be the caller's current one.
    const member = memberOf(params.id)
    const person = personOf(member?.personId)
    if (!member || !person || !photo) refuse('照片没有保存')
    if (!administers(me, member.projectId)) refuse('没有权限')
    // The file is stored only after both checks, so a refused upload leaves neither a file nor a
    // changed photo.
    person.avater = storeFile(photo)
    return { fileUrl: person.avater }
  },
})
