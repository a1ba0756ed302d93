import type { InspectionRecord } from '@/utils/api/inspections'
import type { FamilyName } from './families'

/** A row of the detail: its label, and a text or pictures. */
export type Fact = readonly [label: string, value: string | readonly string[] | undefined]

/** The assessment items come as JSON; what can't be read is shown as it is. */
function itemsOf(pcnr = ''): string {
  try {
    const items: unknown = JSON.parse(pcnr)
    return Array.isArray(items) ? items.map((item) => `${item};`).join('') : pcnr
  } catch {
    return pcnr
  }
}

const hazard: Record<FamilyName, (record: InspectionRecord) => readonly (readonly Fact[])[]> = {
  quality: (record) => [
    [
      ['责任区域', record.areaName],
      ['指标性质', record.zbxz],
      ['所属专业', record.sszy],
      ['测评内容', itemsOf(record.pcnr)],
    ],
    [
      ['隐患信息', record.description],
      ['隐患照片', record.pics ?? []],
      ['整改时限', record.timeLimit],
    ],
  ],
  secure: (record) => [
    [
      ['责任区域', record.areaName],
      ['隐患信息', record.hiddenTrouble],
      ['补充描述', record.description],
      ['隐患等级', record.level],
      ['隐患照片', record.pics ?? []],
    ],
    [
      ['整改时间', record.timeLimit],
      ['补充规范', record.standard || record.description],
    ],
  ],
}

/** All that a record tells so far, in blocks: the hazard, who deals with it, what was done, and the reply. */
export function factsOf(family: FamilyName, record: InspectionRecord, company: string): (readonly Fact[])[] {
  const blocks: (readonly Fact[])[] = [
    ...hazard[family](record),
    [
      ['责任单位', company],
      ['责任人', record.zrrUserName],
      ['整改人', record.zgrUserName],
      ['通知人', record.tzrUserName],
      ['现场整改', record.isScene === 'Y' ? '是' : '否'],
    ],
  ]
  // One that was sent back still says what was done, and why that wasn't enough.
  const { zgStatusTxt, zgDescription, replyDescription } = record
  if (zgDescription || zgStatusTxt !== '待整改')
    blocks.push([
      ['整改说明', zgDescription],
      ['整改照片', record.zgPics ?? []],
    ])
  if (replyDescription || !['待整改', '待审核'].includes(zgStatusTxt))
    blocks.push([
      ['回复内容', replyDescription || '无'],
      ['图片', record.replyPics ?? []],
    ])
  return blocks
}
