/**
 * Builds a lookup from the numeric code of an approval to its label, colours and icon. One helper
 * makes every entry and derives the ground from the main colour. A code without a row, such as 9,
 * gives undefined.
 */
export interface Status {
  status: number
  label: string
  color: string
  /** The colour, thin enough for a ground. */
  bg: string
  icon: string
}

const status = (status: number, label: string, color: string, icon: string): [string, Status] => {
  // Each pair of hex digits becomes a decimal: `#ffc539` gives 255, 197 and 57, hence
  // `rgba(255,197,57,0.1)`.
  const parts = color.match(/[\da-f]{2}/gi)!.map((part) => Number.parseInt(part, 16))
  return [String(status), { status, label, color, bg: `rgba(${parts.join()},0.1)`, icon }]
}

/** The states of an approval, by their code. */
export const statusMap: Record<string, Status | undefined> = Object.fromEntries([
  status(0, '待审核', '#ffc539', 'wk-time'),
  status(1, '审核通过', '#20b559', 'wk-check-fill'),
  status(2, '审核拒绝', '#f95a5a', 'wk-close-fill'),
  status(3, '审核中', '#398dff', 'wk-time'),
  status(4, '已撤回', '#999999', 'wk-reset'),
  status(5, '未提交', '#d9d9d9', 'wk-time'),
  status(6, '创建', '#2362fb', 'wk-plus'),
  status(7, '已删除', '#bfbfbf', 'wk-invalid'),
  status(8, '已作废', '#bfbfbf', 'wk-invalid'),
  status(10, '正常', '#20b559', 'wk-check-fill'),
])
