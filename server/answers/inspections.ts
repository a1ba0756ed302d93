/*
 * Runs inspections of two families, quality and safety, through the same set of calls below two
 * paths. A saved inspection starts in state DZG; the person named to rectify it submits their
 * work, which moves it to DSH, and its author then passes or rejects it. The inspections live in a
 * shared list that the handlers change in place. Each family adds its own calls for the nested
 * choices of its form.
 */
import type {
  InspectionCounts,
  InspectionRecord,
  KeyValue,
  qualityCPNR,
  secureAllHidden,
} from '@/utils/api/inspections'
import { addressesIn, answers, refuse, slice, textOf, type Answer, type ReplyTo } from '../answers.ts'
import { hazardsOf, indicators, library } from '../site/inspectionLibrary.ts'
import {
  dutyAreas,
  inspectionOf,
  inspections,
  inspectionsOf,
  nextId,
  type Family,
  type Inspection,
  type State,
} from '../site/inspections.ts'
import { personOf, type Person } from '../site/people.ts'
import { membersOf } from '../site/memberships.ts'
import { firms } from '../site/projects.ts'
import { timeText } from '../site/time.ts'

const stateTexts: Record<State, string> = { DZG: '待整改', DSH: '待审核', SHTG: '已通过', SHBTG: '未通过' }

const nameOf = (id: string) => personOf(id)?.name ?? ''

/**
 * Builds the answer for one reader: isZgr and isZzr say whether this person may act now, by the
 * same state and person that save-zg-log and to-examine check.
 */
function recordOf(one: Inspection, me: Person): InspectionRecord {
  const { id, description, pics, timeLimit, isScene, zrCompany, about, state, rectified, reviewed } = one
  // The family's own fields are spread first, so they can't override the common ones. Pictures are
  // copied, which keeps the stored arrays out of the answer.
  return {
    ...about,
    id,
    description,
    pics: [...pics],
    timeLimit,
    isScene,
    zrCompany,
    zgStatusTxt: stateTexts[state],
    areaName: dutyAreas.find((area) => area.id === one.areaId)?.areaName ?? '',
    zrrUserName: nameOf(one.zrrUserId),
    zgrUserName: nameOf(one.zgrUserId),
    tzrUserName: nameOf(one.tzrUserId),
    projectUserName: nameOf(one.authorId),
    createTime: timeText(one.at),
    addrDetail: one.addr,
    zglogId: rectified?.id,
    zgDescription: rectified?.description,
    zgPics: rectified && [...rectified.pics],
    replyDescription: reviewed?.description,
    replyPics: reviewed && [...reviewed.pics],
    isZgr: state === 'DZG' && one.zgrUserId === me.id,
    isZzr: state === 'DSH' && one.authorId === me.id,
  }
}

/** What only one family has, as the app sends it. */
const own: Record<Family, readonly string[]> = {
  quality: ['zbxz', 'sszy', 'pcnr'],
  secure: ['section', 'subsection', 'subitem', 'hiddenTrouble', 'level', 'standard'],
}

/**
 * Each name serves as both key and value. The default turns an unknown choice, which looks up as
 * undefined, into an empty list.
 */
const keysOf = (record: object = {}) => Object.keys(record).map((key) => ({ key, value: key }))

/** The calls that both families have, each below its own path. */
const callsOf = (family: Family, path: string): Record<string, Answer> => ({
  [`POST ${path}/tjnum`]: ({ body }): InspectionCounts => {
    const all = inspectionsOf(family, body.projectId)
    const dzgNum = all.filter(({ state }) => state === 'DZG').length
    // yzgNum counts everything past DZG, including what awaits review or was rejected: 10
    // inspections with 4 in DZG give 6.
    return { total: all.length, dzgNum, yzgNum: all.length - dzgNum }
  },
  [`POST ${path}/list`]: ({ body, me }): InspectionRecord[] => {
    const { zgStatus, areaId, zbxz, level } = body
    // An empty filter lets everything through. A family's records carry only their own fields, so
    // zbxz narrows quality inspections and level the safety ones.
    const found = inspectionsOf(family, body.projectId).filter(
      (one) =>
        (!zgStatus || one.state === zgStatus) &&
        (!areaId || one.areaId === textOf(areaId)) &&
        (!zbxz || one.about.zbxz === zbxz) &&
        (!level || one.about.level === level) &&
        nameOf(one.authorId).includes(textOf(body.userName)),
    )
    // The size is fixed at 10 whatever the body says, and only the rows of that page are built.
    return slice(found, { page: body.page, size: 10 }).map((one) => recordOf(one, me))
  },
  [`POST ${path}/detail`]: ({ body, me }): InspectionRecord =>
    recordOf(inspectionOf(body.id) ?? refuse('巡检记录不存在'), me),
  [`GET ${path}/duty-area-list`]: ({ query }) => (query.projectId === '2001' ? dutyAreas : []),
  [`GET ${path}/personnel-user-kvs`]: ({ query }): KeyValue[] =>
    membersOf(query.projectId).map(({ personId }) => ({ key: nameOf(personId), value: personId })),
  [`GET ${path}/compant-kvs`]: (): KeyValue[] =>
    Object.values(firms).map(({ id, name }) => ({ key: name, value: id })),
  [`POST ${path}/save`]: ({ body, me }) => {
    const text = (field: string) => textOf(body[field])
    // Both refusals throw before the push, so a refused inspection never reaches the list.
    if (!dutyAreas.some(({ id }) => id === text('areaId'))) refuse('责任区域不存在')
    if (text('zrrUserId') === text('zgrUserId')) refuse('责任人不能与整改人相同')
    // Only the fields that own names for the family go into about; others in the body are dropped.
    // Anything but 'N' for isScene is stored as 'Y'.
    inspections.push({
      id: nextId(),
      family,
      projectId: text('projectId'),
      areaId: text('areaId'),
      authorId: me.id,
      zrrUserId: text('zrrUserId'),
      zgrUserId: text('zgrUserId'),
      tzrUserId: text('tzrUserId'),
      zrCompany: text('zrCompany'),
      description: text('description'),
      pics: addressesIn(body.pics),
      timeLimit: text('timeLimit'),
      isScene: body.isScene === 'N' ? 'N' : 'Y',
      addr: text('addr'),
      at: Date.now(),
      state: 'DZG',
      about: Object.fromEntries(own[family].map((field) => [field, text(field)])),
    })
  },
  [`POST ${path}/save-zg-log`]: ({ body, me }) => {
    const one = inspectionOf(body.inspectionId) ?? refuse('巡检记录不存在')
    // Work can be submitted only in DZG. A second submission is refused until the state returns
    // there.
    if (one.state !== 'DZG') refuse('该巡检已提交整改')
    if (one.zgrUserId !== me.id) refuse('只有整改人可以提交整改')
    // Replaces the earlier rectification under a new id, so a review sent with the old id finds
    // nothing.
    one.rectified = { id: nextId(), description: textOf(body.description), pics: addressesIn(body.pics) }
    // Clears the verdict of the previous round, which would otherwise appear as the reply to the
    // new work.
    one.reviewed = undefined
    one.state = 'DSH'
  },
  [`POST ${path}/to-examine`]: ({ body, me }) => {
    // The review names the rectification, not the inspection, and the search runs over both
    // families.
    const one =
      inspections.find(({ rectified }) => rectified?.id === textOf(body.zglogId)) ?? refuse('整改记录不存在')
    if (one.state !== 'DSH') refuse('该巡检已审核')
    if (one.authorId !== me.id) refuse('只有发起人可以审核')
    one.reviewed = { description: textOf(body.description), pics: addressesIn(body.pics) }
    // Only 'SHTG' passes; any other status, even a missing one, rejects.
    one.state = body.status === 'SHTG' ? 'SHTG' : 'SHBTG'
  },
})

const quality = '/app-api/quality/inspection'
const secure = '/app-api/project-quality-safety/inspection'

export default answers({
  ...callsOf('quality', quality),
  [`GET ${quality}/zbxz-kvs`]: () => keysOf(indicators),
  // Quality choices go down three levels: zbxz picks the sszy names, and both together pick the
  // pcnr entries.
  [`POST ${quality}/sszy-kvs`]: ({ body }) => keysOf(indicators[textOf(body.zbxz)]),
  [`POST ${quality}/pcnr-kvs`]: ({ body }): ReplyTo<typeof qualityCPNR> =>
    (indicators[textOf(body.zbxz)]?.[textOf(body.sszy)] ?? []).map((pcnr) => ({ pcnr })),

  ...callsOf('secure', secure),
  [`GET ${secure}/stdlib-section-kvs`]: () => keysOf(library),
  [`POST ${secure}/stdlib-subsection-kvs`]: ({ body }) => keysOf(library[textOf(body.section)]),
  // An unknown section or subsection ends in undefined rather than an error, and keysOf turns that
  // into an empty list.
  [`POST ${secure}/stdlib-subitem-kvs`]: ({ body }) =>
    keysOf(library[textOf(body.section)]?.[textOf(body.subsection)]),
  [`POST ${secure}/stdlib-hidden-trouble-list`]: ({ body }): ReplyTo<typeof secureAllHidden> =>
    hazardsOf(textOf(body.section), textOf(body.subsection), textOf(body.subitem)),
})
