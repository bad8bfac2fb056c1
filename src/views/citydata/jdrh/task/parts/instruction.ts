import { jdrhTaskFeedbackApi, type TaskInstruction } from '@/api/citydata/dxjdrhtaskfeedback'
import { states } from '@/components/page/states'
import { navTo } from '@/core/navigation'

type Task = TaskInstruction

export const { state, at } = states('status', {
  0: ['待接收', 'warning'],
  1: ['已读', 'warning'],
  2: ['已接收'],
  3: ['已反馈', 'success'],
})

/** What its receiver can do with an instruction, in the list and on its page. */
export const answer = {
  text: '反馈',
  when: at(2),
  run: (task: Task) => navTo('views/citydata/jdrh/task/taskFeedbackForm', { item: JSON.stringify(task) }),
}
export const accept = {
  text: '接收',
  when: at(0, 1),
  call: (task: Task) => jdrhTaskFeedbackApi.saveReceive({ ...task, status: 2 }),
  done: '接收成功',
}
