import { jdrhTaskFeedbackApi, type TaskInstruction } from '@/api/citydata/dxjdrhtaskfeedback'
import { states } from '@/components/page/states'
import { navTo } from '@/core/navigation'
import { useUserStore } from '@/store/user'

type Task = TaskInstruction

/** Whoever has published it reads it, too. */
const isMine = ({ receiveUserId }: Task) => receiveUserId == null || receiveUserId == useUserStore().userId

export const { state, at } = states('status', {
  0: ['待接收', 'warning'],
  1: ['已读', 'warning'],
  2: ['已接收'],
  3: ['已反馈', 'success'],
})

/** What its receiver can do with an instruction, in the list and on its page. */
export const answer = {
  text: '反馈',
  when: (task: Task) => at(2)(task) && isMine(task),
  run: (task: Task) => navTo('views/citydata/jdrh/task/taskFeedbackForm', { item: JSON.stringify(task) }),
}
export const accept = {
  text: '接收',
  when: (task: Task) => at(0, 1)(task) && isMine(task),
  call: (task: Task) => jdrhTaskFeedbackApi.saveReceive({ ...task, status: 2 }),
  done: '接收成功',
}
