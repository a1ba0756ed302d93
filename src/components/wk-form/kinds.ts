/*
 * Decides by `formType` how a field is filled in, brought into the saved shape and put into words.
 * `kindOf` looks the type up in one table and gives an empty kind for an unknown one, so such a
 * field has no control and nobody is asked for it. `read` runs when a form opens, `shown` whenever
 * `getFieldValue` is called. The check for missing values goes by those words too, so a change to
 * `shown` can change what counts as filled in.
 */
import type { Component } from 'vue'
import { isJson } from '@/functions/values'
import { readJson } from '@/platform/pages'
import { statusMap } from '@/store/modules/base/statusMap'
import { $isEmpty } from '@/utils/app'
import type { ExamineUser } from '@/utils/api/approvals'
import type { ExamineInfo, WkFormField } from '@/utils/api/officeApprovals'
import { listOf, textOf } from './field'
import DeptField from './fields/DeptField.vue'
import FileField from './fields/FileField.vue'
import NumberField from './fields/NumberField.vue'
import OptionField from './fields/OptionField.vue'
import PlaceField from './fields/PlaceField.vue'
import RecordField from './fields/RecordField.vue'
import RegionField from './fields/RegionField.vue'
import SignField from './fields/SignField.vue'
import SmallField from './fields/SmallField.vue'
import TagField from './fields/TagField.vue'
import TextField from './fields/TextField.vue'
import TimeField from './fields/TimeField.vue'
import UserField from './fields/UserField.vue'
import { optionsOf } from './options'
import { namesOf, personOf } from './people'
import { addressText } from './places'

/** A kind of field in the forms of the office's approvals. */
export interface Kind {
  /** What it is filled in with. */
  control?: Component
  /** The control has several parts, so a tap on the label means none of them. */
  group?: boolean
  /** Nobody can fill it in where there is nothing to choose. */
  chooses?: boolean
  /** Brings what the server has stored, or a default, into the shape that is saved. */
  read?: (stored: unknown, field: WkFormField) => unknown
  /** What somebody reads. The approval knows the names of some records that the field only has ids of. */
  shown?: (value: unknown, field: WkFormField, info?: Partial<ExamineInfo>) => unknown
}

/** The names of records, by the first of these fields that they have. */
const named =
  (...names: string[]) =>
  (value: unknown) => {
    const records = listOf(value)
    // Without a record among them there are no names to find: a text stays as it is, and ids such
    // as [3, 7] are joined later by `getFieldValue`.
    if (!records.some(isJson)) return value
    const nameIn = (record: unknown) =>
      textOf(
        isJson(record)
          ? (names.map((name) => record[name]).find((name) => !$isEmpty(name)) ?? record)
          : record,
      )
    // A record with none of the names appears as JSON, since `nameIn` falls back to the record
    // itself. Empty names are dropped, so they leave no stray '，'.
    return records.map(nameIn).filter(Boolean).join('，')
  }

/** The value of an option that came as a text or a record. */
const optionValue = (option: unknown) =>
  isJson(option) ? textOf(option.value ?? option.label ?? option.name) : textOf(option)

const text: Kind = { control: TextField }
const number: Kind = { control: NumberField }
const record: Kind = { control: RecordField, chooses: true }
const user: Kind = {
  control: UserField,
  // The saved shape is a list, for `single_user` as well.
  read: (stored) => listOf<ExamineUser>(stored).map(personOf),
  shown: (value) => namesOf(listOf<ExamineUser>(value)),
}
const outcomes: Record<string, string> = { 1: '赢单', 2: '输单', 3: '无效' }

/**
 * The shared kinds are spread before something is added, so that one entry's `shown` doesn't reach
 * the others.
 */
const kinds: Record<string, Kind | undefined> = {
  text: { ...text, shown: named('name') },
  email: text,
  website: text,
  mobile: text,
  textarea: text,
  number,
  floatnumber: number,
  percent: { ...number, shown: (value) => `${textOf(value)}%` },
  select: {
    control: OptionField,
    group: true,
    chooses: true,
    // A text is not split here: 'A,B' is one option with a comma in its name. Of a list only the
    // first entry is kept.
    read: (stored) => optionValue(listOf(stored)[0]),
    // A value that matches no option is shown itself, which is how somebody's own words are read.
    shown: (value, field) =>
      listOf(value)
        .map(optionValue)
        .map((one) => optionsOf(field).find((option) => option.value === one)?.label ?? one)
        .join('，'),
  },
  business_type: { ...record, shown: (value, _field, info) => info?.typeName ?? named('flowName')(value) },
  business_status: {
    ...record,
    // The fixed outcomes win over the names: 2 gives '输单' whatever `info` says. Other values take
    // the approval's `statusName`, then the record's own name.
    shown: (value, _field, info) =>
      outcomes[textOf(value)] ?? info?.statusName ?? named('settingName')(value),
  },
  category: { ...record, shown: (value, _field, info) => info?.categoryName ?? named('name')(value) },
  receivables_plan: { ...record, shown: (value, _field, info) => info?.planNum ?? named('num')(value) },
  customer: record,
  contacts: { ...record, shown: named('contactsName', 'name') },
  business: record,
  contract: {
    ...record,
    // A bare id becomes a record that has the id as its number too. In a record, `contractNum`
    // fills in only where `num` is null or undefined: { contractId: 1, contractNum: 'HT' } gets
    // num 'HT'.
    read: (stored) =>
      listOf(stored).map((one) =>
        isJson(one) ? { ...one, num: one.num ?? one.contractNum } : { contractId: one, num: one },
      ),
    shown: named('contractNum', 'num'),
  },
  single_user: user,
  user,
  structure: { control: DeptField, shown: named('name', 'label') },
  date: { control: TimeField, read: (stored) => textOf(stored).slice(0, 10) },
  datetime: { control: TimeField },
  date_interval: {
    control: TimeField,
    group: true,
    // A single date is no range, so '2027-01-01' opens as an empty list.
    read: (stored) => (Array.isArray(stored) ? stored : []),
    shown: (value) => listOf(value).map(textOf).join('~'),
  },
  label: { control: SmallField, group: true, chooses: true },
  boolean_value: {
    control: SmallField,
    // An untouched switch, '', becomes '0' and reads as '否', so once opened it counts as filled
    // in.
    read: (stored) => (Number(stored) ? '1' : '0'),
    // The saved '0' is a text and truthy by itself, hence the conversion.
    shown: (value) => (Number(value) ? '是' : '否'),
  },
  field_attention: { control: SmallField, group: true },
  field_tag: {
    control: TagField,
    group: true,
    chooses: true,
    read: (stored) => (typeof stored === 'string' ? (readJson(stored) ?? []) : stored),
    // A field can be shown without having been opened, so its tags may still be JSON text here.
    shown: (value) => named('name')(typeof value === 'string' ? readJson(value) : value),
  },
  map_address: {
    control: PlaceField,
    group: true,
    shown: (value) => addressText(isJson(value) ? value : {}),
  },
  location: { control: PlaceField, group: true, shown: named('address') },
  position: {
    control: RegionField,
    group: true,
    // The levels run together without a separator, '浙江省' and '杭州市' as '浙江省杭州市'. A value that is no
    // list is shown as it came.
    shown: (value) =>
      Array.isArray(value) ? value.map((level) => (isJson(level) ? textOf(level.name) : '')).join('') : value,
  },
  file: { control: FileField, group: true },
  handwriting_sign: { control: SignField, group: true },
  check_status: { shown: (value) => statusMap[textOf(value)]?.label },
}
// Stands outside the table because it copies `select`, which has to exist first.
kinds.checkbox = {
  ...kinds.select,
  // Only a text is split at commas; entries of a list stay whole. An empty text splits into one
  // empty entry, which the filter removes, leaving [].
  read: (stored) =>
    listOf(typeof stored === 'string' ? stored.split(',') : stored)
      .map(optionValue)
      .filter(Boolean),
}

export const kindOf = ({ formType }: Pick<WkFormField, 'formType'>): Kind => kinds[formType] ?? {}

/** A field's value in words. */
export function getFieldValue(field: WkFormField, info?: Partial<ExamineInfo>): string {
  const { formType, value } = field
  // Has to come before `shown`: an empty percentage would otherwise read as '%', and would no
  // longer count as missing.
  if ($isEmpty(value)) return ''
  // Without a `shown` of its own, a kind goes by its type: `business` looks for `businessName`.
  // Plain texts, such as a phone number, pass through `named` unchanged.
  const { shown = named(`${formType}Name`) } = kindOf(field)
  const words = shown(value, field, info)
  return Array.isArray(words) ? words.map(textOf).join('，') : textOf(words)
}
