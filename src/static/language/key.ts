/** The texts that have a place in every language's list, by that place. */
export const key: Record<string, number> = {
  回应详情: 0,
  共享权限: 1,
  '读/写': 2,
  只读: 3,
  替换: 4,
}
