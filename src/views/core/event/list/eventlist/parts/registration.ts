/** Where a registration begins, by the level at which somebody works; who works at several begins at the first. */
const starts = {
  DXROLE_SZXDJSL: 'Task_15rnnve',
  DXROLE_SJCYDWDJSL: 'Task_1jh4v05',
  DXROLE_QZXDJSL: 'Task_0n4va23',
  DXROLE_CYDWDJSL: 'Task_1h0au07',
  DXROLE_SJJDDJSL: 'Task_1ly2wpe',
  DXROLE_SJSQDJSL: 'Task_06dfp3r',
  DXROLE_SJWG: 'Task_1up2xmf',
  DXROLE_ADMIN: 'Task_15rnnve',
}
type Permissions = Record<string, true>

/** The step with which this user begins a registration; nothing for those who may not register. */
export const startTask = (permissions: Permissions) =>
  Object.entries(starts).find(([permission]) => permissions[permission])?.[1]
