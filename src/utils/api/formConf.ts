/*
 * What the office's designer writes about a form: JSON that a model carries as text. It may hold further keys, which
 * only the designer reads.
 */

/** A script of the designer, by the moment at which it runs. */
export type Scripts<Moment extends string> = Partial<Record<Moment, string>>

export interface FormConf {
  fields: FormField[]
  funcs?: Scripts<'onLoad' | 'beforeSubmit' | 'afterSubmit'>
  labelSuffix?: string
  confirmButtonText?: string
  cancelButtonText?: string
}

/** A parameter of a data interface. `defaultValue` is what is sent. */
export interface Parameter {
  field?: string
  /** 1 the value of the field `relationField`, 4 one of the system's, such as "@formId". */
  sourceType?: number
  relationField?: string
  defaultValue?: unknown
  /** The kind of the field that a table's button asks for. */
  qvKey?: string
}

/** The fields of an option's record that hold its text and its value; "fullName" and "id" where none are named. */
export interface OptionProps {
  label?: string
  value?: string
  children?: string
}

export interface Option {
  id?: string | number
  fullName?: string
  children?: Option[] | null
  [field: string]: unknown
}

export interface MaskConfig {
  filler?: string
  maskType?: number
  prefixType?: number
  prefixLimit?: number
  prefixSpecifyChar?: string
  suffixType?: number
  suffixLimit?: number
  suffixSpecifyChar?: string
  ignoreChar?: string
  useUnrealMask?: boolean
  unrealMaskLength?: number
}

export interface PickColumn {
  label: string
  value: string
  ifShow?: boolean
}

/** A circle in which a place must lie. */
export interface PlaceScope {
  lng: number
  lat: number
  radius?: number
  [field: string]: unknown
}

interface Limits {
  startTimeRule?: boolean
  endTimeRule?: boolean
  /** 1 a fixed moment, 2 that of a field, 3 now, 4 before now, otherwise after now. */
  startTimeType?: number
  endTimeType?: number
  startTimeValue?: string | number | null
  endTimeValue?: string | number | null
  /** Of dates: 1 years, 2 months, 3 days. Of times: 1 hours, 2 minutes, 3 seconds. */
  startTimeTarget?: number
  endTimeTarget?: number
  startRelationField?: string
  endRelationField?: string
}

export interface FieldConfig extends Limits {
  /** The kind of field: see `components/Qv`. */
  qvKey: string
  /** Tells the fields of a form apart. */
  formId?: number
  label?: string
  showLabel?: boolean
  tipLabel?: string
  required?: boolean
  /** Patterns are written between slashes. */
  regList?: { pattern?: string; message?: string }[] | null
  defaultValue?: unknown
  /** A new record begins with the current moment, or with what the person belongs to. */
  defaultCurrent?: boolean
  noShow?: boolean
  /** The person may not see the field, whatever scripts do. Sums and formulas count it all the same. */
  barred?: boolean
  /** The field whose record it shows a part of: they come and go together. */
  owner?: FormField
  /** The clients that show the field; the phone is "app". */
  visibility?: string[]
  children?: FormField[]
  /** The open pane of tabs by its name, the open panels by theirs, or the number of a step. */
  active?: string | number | (string | number)[]
  layout?: string
  showTitle?: boolean
  dataType?: string
  dictionaryType?: string
  propsUrl?: string
  templateJson?: Parameter[]
  isSubTable?: boolean
  parentVModel?: string
  /** What a picked record brings along: its column `targetField` goes into the field `sourceValue`. */
  transferList?: { sourceValue: string; targetField: string }[]
  /** A search that takes one value instead of a range. */
  isFromParam?: boolean
}

/** A button of a table's rows, or below them. */
export interface TableButton {
  value: string
  label: string
  show?: boolean
  showConfirm?: boolean
  btnType?: string
  actionConfig?: TableSource
}

/** Where rows of a table can be taken from. */
export interface TableSource {
  /** "dynamic" for a data interface, otherwise it is a model. */
  dataSource?: string
  interfaceId?: string
  templateJson?: Parameter[]
  modelId?: string
  relationField?: string
  hasPage?: boolean
  pageSize?: number
  columnOptions?: PickColumn[]
  /** 1 copies the record's column `value`, anything else writes `value` itself. */
  relationOptions?: { field: string; type: number; value: unknown }[]
  /** The column by which a record that is in the table already is known. */
  formStorage?: string
  popupTitle?: string
}

/** A field, a heading, a box with fields in it or a table. Each kind reads only some of this. */
export interface FormField {
  /** The name under which the record holds the value. */
  __vModel__?: string
  __config__: FieldConfig
  on?: Scripts<'change' | 'blur' | 'click' | 'tabClick'>

  placeholder?: string
  disabled?: boolean
  clearable?: boolean
  multiple?: boolean
  filterable?: boolean

  maxlength?: number | string
  showCount?: boolean
  showPassword?: boolean
  useScan?: boolean
  addonBefore?: string
  addonAfter?: string
  useMask?: boolean
  maskConfig?: MaskConfig

  min?: number
  max?: number
  step?: number
  precision?: number
  controls?: boolean
  thousands?: boolean
  isAmountChinese?: boolean

  options?: Option[]
  props?: OptionProps
  direction?: string
  showAllLevels?: boolean

  format?: string
  /** Tells the limits that hold now: moments of dates, texts of times. Empty or 0 is none. */
  limits?: () => { startTime: number | string; endTime: number | string }

  limit?: number
  fileSize?: number
  sizeUnit?: string
  accept?: string
  tipText?: string
  pathType?: string
  isAccount?: number
  folder?: string
  sortRule?: unknown
  timeFormat?: string

  colorFormat?: string
  count?: number
  allowHalf?: boolean

  dataType?: string
  staticText?: string
  width?: number
  height?: number
  lineColor?: string
  background?: string
  colorDark?: string
  colorLight?: string

  selectType?: string
  ableIds?: unknown[]
  /** What a choice of people is limited to now: the value of the field `relationField`. */
  ableRelationIds?: unknown[]
  level?: number

  /** A column, another field, or the reference name of a relation: each kind says which. */
  relationField?: string
  interfaceId?: string
  templateJson?: Parameter[]
  propsValue?: string
  total?: number
  modelId?: string
  columnOptions?: PickColumn[]
  hasPage?: boolean
  pageSize?: number
  popupTitle?: string
  showField?: string
  isStorage?: number
  /** The text of the picked record; that by which a pane is opened may be a number. */
  name?: string | number

  expression?: (string | { __vModel__: string })[]
  isInvoke?: boolean
  autoLocation?: boolean
  enableLocationScope?: boolean
  enableDesktopLocation?: boolean
  locationScope?: PlaceScope[]
  /** Why the phone's place couldn't be filled in. */
  failure?: string
  /** The options are on their way, or the phone's place. */
  loading?: boolean
  /** Asks again for options, or for the name of what was picked, that didn't come. */
  reload?: () => void

  type?: string
  content?: string
  textStyle?: Record<string, string | number>
  contentPosition?: string
  helpMessage?: string
  tipLabel?: string
  href?: string
  target?: string
  buttonText?: string
  align?: string
  title?: string
  showIcon?: boolean
  closable?: boolean
  description?: string
  closeText?: string
  header?: string
  simple?: boolean
  accordion?: boolean
  ShowModel?: string

  showSummary?: boolean
  summaryField?: string[]
  Summary?: { summaryNumber?: number; summaryConnect?: string }[]
  columnBtnsList?: TableButton[]
  footerBtnsList?: TableButton[]
}

/** A button of a list. Whether it works for a row can be left to a script. */
export interface ListButton {
  value: string
  label: string
  show?: boolean
  event?: { enableFunc?: string }
}

/** What a list offers for a row beyond reading, changing and removing it. */
export interface CustomButton extends ListButton {
  event?: {
    /** 1 opens a page, 2 runs `func`, 3 calls a data interface. */
    btnType?: number
    enableFunc?: string
    func?: string
    interfaceId?: string
    templateJson?: Parameter[]
    useConfirm?: boolean
    confirmTitle?: string
    isRefresh?: boolean
  }
}

/** A column of a list: the settings of its field, with the name of its value. */
export interface ListColumn extends Omit<Partial<FormField>, '__config__'> {
  /** That of a table's column has the table's and a dash in front. */
  prop: string
  label: string
  qvKey: string
  sortable?: boolean
  vModel?: string
  __config__?: FieldConfig
}

/** A field to search by. `id` is its name in the search. */
export interface SearchField extends FormField {
  id: string
  label: string
  value?: unknown
  searchMultiple?: boolean
  /** One such field brings the search by keyword. */
  isKeyword?: boolean
}

/** How the records of a model are listed. */
export interface ListConf {
  columnList: ListColumn[]
  columnOptions?: FormField[]
  searchList?: SearchField[]
  btnsList: ListButton[]
  columnBtnsList: ListButton[]
  customBtnsList: CustomButton[]
  useBtnPermission?: boolean
  useColumnPermission?: boolean
  useFormPermission?: boolean
  hasPage?: boolean
  pageSize?: number
  defaultSortConfig?: { field: string; sort: string }[]
  /** Tabs above the list, made of the options of a field. */
  tabConfig?: { on?: boolean; relationField?: string; hasAllTab?: boolean }
  funcs?: Scripts<'afterOnload'>
}
