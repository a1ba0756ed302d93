/** What the lists of one's own approvals are narrowed by. */
export const ownStates = [
  ['全部', ''],
  ['待审批', '0'],
  ['审批通过', '1'],
  ['审批拒绝', '2'],
] as const
