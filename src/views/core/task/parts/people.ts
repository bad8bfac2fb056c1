/*
 * Builds the form rows in which a task's leader, participants and copied staff are chosen. One
 * builder gives them the same control, and each row says which further fields of the task follow
 * from the users chosen.
 */
import type { WorkTask } from '@/api/core/dxtask'
import { must } from '@/components/form/rowKinds'
import type { FormRow } from '@/components/form/rows'
import type { PickedUser } from '@/api/admin/user'

/**
 * A missing field leaves an empty place, so names and departments stay aligned: departments 7 and
 * none give "7,".
 */
const join = (users: PickedUser[], field: keyof PickedUser) => users.map((user) => user[field]).join()

/** Staff to choose; `take` says what else the task keeps of them. */
const staff = (
  label: string,
  prop: keyof WorkTask,
  take: (users: PickedUser[]) => Partial<WorkTask>,
  more: Partial<FormRow<WorkTask>>,
): FormRow<WorkTask> => ({
  label,
  prop,
  control: 'vSelectUser',
  // Writes into the record itself, so a new choice replaces the earlier names, and an empty one
  // sets them to ''.
  on: (record) => ({ returnData: (users: PickedUser[]) => Object.assign(record, take(users)) }),
  ...more,
})

export const leader = staff(
  '负责人',
  'leaderUserId',
  (users) => ({
    leaderUserName: join(users, 'nickname'),
    taskDeptId: join(users, 'deptId'),
    taskDeptName: join(users, 'deptName'),
  }),
  must,
)

const several = { inputs: { selectMode: '多选' } }
export const participants = staff(
  '参与人',
  'canyurenUserId',
  (users) => ({ canyurenUserName: join(users, 'nickname') }),
  { ...several, when: ({ taskMainType }) => taskMainType === '部门任务' },
)
export const copied = staff('抄送人', 'copyUserId', (users) => ({ copyUserName: join(users, 'nickname') }), several)
