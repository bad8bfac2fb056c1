import dayjs from 'dayjs'
import type { WorkTask } from '@/api/core/dxtask'
import type { StateTag } from '@/components/page/states'

const colours: Record<string, StateTag['type']> = {
  已完成: 'success',
  部门任务: 'success',
  待处理: 'warning',
  待考核: 'warning',
  未开始: 'danger',
  已逾期: 'danger',
}
/** The colour of a task's state, kind or type. */
export const colourOf = (text: string) => colours[text] ?? 'default'

/** For how many whole days a task is overdue, while that is worth a badge. */
export function daysOverdue({ taskState, taskEndTime }: Pick<WorkTask, 'taskState' | 'taskEndTime'>) {
  if (taskState === '已完成' || !taskEndTime) return undefined
  const days = Math.floor(dayjs().diff(taskEndTime) / 86_400_000)
  return days >= 1 && days <= 3 ? days : undefined
}

type Involved = Pick<WorkTask, 'taskState' | 'createUserId' | 'leaderUserId' | 'canyurenUserId' | 'copyUserId'>

/** What a user may do with a task, by its state and the user's part in it. */
export function mayDo(task: Involved, userId: number | string | undefined) {
  const isIn = (ids: string | number | undefined) =>
    String(ids ?? '')
      .split(',')
      .some((id) => id !== '' && id === String(userId))
  const isOpen = task.taskState === '待处理' || task.taskState === '处理中'
  const follows = isIn(task.createUserId) || isIn(task.copyUserId)
  const leads = isIn(task.leaderUserId)
  return {
    /** Report progress. */
    handle: isOpen && (leads || isIn(task.canyurenUserId)),
    /** Urge it, hand it to another leader. */
    followUp: isOpen && (leads || follows),
    /** Assess it, begin it anew. */
    assess: task.taskState === '待考核' && follows,
  }
}
