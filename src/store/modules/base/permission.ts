import { personal } from '@/session'
import type { CustomButton, ListConf } from '@/utils/api/formConf'
import { getPermissionList, type ModelPermissionEntry } from '@/utils/api/models'

const key = 'permissionList'
const listed = () => personal.get<ModelPermissionEntry[]>(key) ?? []

/** Asks once in a login, and only where a design limits something by permissions. Without an answer nothing is allowed. */
export async function updatePermissionList({
  useBtnPermission,
  useColumnPermission,
  useFormPermission,
}: ListConf) {
  if (!(useBtnPermission || useColumnPermission || useFormPermission) || personal.get(key)) return
  const answer = await getPermissionList().catch(() => undefined)
  if (answer) personal.set(key, answer.data ?? [])
}

export const hasBtnP = (code: string, menuId?: string) =>
  !!menuId &&
  !!listed()
    .find(({ modelId }) => modelId === menuId)
    ?.button?.some(({ enCode }) => enCode === code)

const standard = ['detail', 'edit', 'add', 'remove']

/** What somebody may use of a model's list and forms. */
export function getPermission(conf: ListConf, menuId: string) {
  const { useBtnPermission, useColumnPermission, useFormPermission = false } = conf
  const rowButtons = conf.columnBtnsList.filter(({ show }) => show)
  const buttons = [...conf.btnsList, ...rowButtons]
  const codes = (part: 'button' | 'column' | 'form') =>
    (
      listed()
        .filter(({ modelId }) => modelId === menuId)
        .at(-1)?.[part] ?? []
    ).map(({ enCode }) => enCode)
  const allowed = codes('button')
  const texts = new Map<string, string | undefined>(
    [...rowButtons, ...conf.customBtnsList].map(({ value, event }) => [value, event?.enableFunc]),
  )
  return {
    labelS: Object.fromEntries(
      buttons
        .filter(({ value }) => standard.includes(value))
        .map(({ value, label }) => [`btn_${value}`, label]),
    ) as Record<string, string>,
    btnPermission: buttons
      .filter(({ value }) => (useBtnPermission ? allowed.includes(`btn_${value}`) : standard.includes(value)))
      .map(({ value }) => `btn_${value}`),
    customBtnsPermission: conf.customBtnsList.filter(
      ({ value }) => !useBtnPermission || allowed.includes(value),
    ) as CustomButton[],
    columnPermission: conf.columnList.filter(
      ({ prop }) => !useColumnPermission || codes('column').includes(prop),
    ),
    formPermission: {
      formList: useFormPermission ? codes('form').map((enCode) => ({ enCode })) : [],
      useFormPermission,
      menuId,
    },
    /** The script that decides for a row whether a button works; an empty text allows it always. None: no such button. */
    ruleOf: (button: string) => (texts.has(button) ? (texts.get(button) ?? '') : undefined),
  }
}

export type ListPermission = ReturnType<typeof getPermission>
