/*
 * Lists the workflow steps that wait for the signed-in user. The samples are kept by username and
 * turned into table rows on load, each belonging to the user in blRyId. The table lets owners see
 * their own rows and nobody add or change any, and the route pages through those without a jsTime.
 */
import type { ProcessingStep } from '../../../src/api/core/workflowywstream'
import { people, userOf } from '../../city/people'
import type { Server } from '../../core/server'
import { pageOf } from '../../core/table'
import { daysFrom } from '../../core/time'

interface Step extends ProcessingStep {
  id: number
  blRyId: number
}

type Sample = [title: string, workflow: string, step: string, daysAgo: number, read?: true]

const waiting: Record<string, Sample[]> = {
  worker: [
    ['杨柳社区3号楼前路灯不亮', '市政设施报修', '现场处置', 0],
    ['荷塘社区楼道堆放杂物需要清理', '消防隐患整改', '审核', 0, true],
    ['柳荫街道井盖松动，影响行人安全', '市政设施报修', '现场处置', 1, true],
    ['林晓雯申请人民调解：楼上漏水', '矛盾纠纷调解', '部门审核', 1],
    ['社区广场健身器材损坏', '公共设施维修', '核实情况', 2, true],
    ['晨光社区夜间施工噪音扰民', '环境问题处理', '现场处置', 3, true],
    ['望湖公园步道积水', '市政设施报修', '核实情况', 4, true],
  ],
  director: [['杨柳社区志愿服务活动方案', '活动审批', '部门审核', 0]],
  resident: [
    ['您反映的路灯问题已修好，请评价', '市政设施报修', '群众评价', 0],
    ['法律援助申请需要补充材料', '法律援助', '补充材料', 1, true],
  ],
}

const steps = Object.entries(waiting).flatMap(([username, samples]) =>
  samples.map(([ywTitle, wfName, taskName, daysAgo, read], index): Partial<Step> => {
    // Goes into ywId too, which keeps the ids of different users apart while nobody has more than
    // 100 samples: user 3 at index 2 gets 8000 + 300 + 2 = 8302.
    const blRyId = userOf(username)
    return {
      ywTitle,
      wfName,
      taskName,
      blRyId,
      jsTime: null,
      ywId: 8000 + blRyId * 100 + index,
      blRyNames: people.find(({ userId }) => userId === blRyId)!.nickname!,
      ksTime: daysFrom(-daysAgo, '08:30:00'),
      dqTime: index % 2 ? null : daysFrom(3 - daysAgo, '18:00:00'),
      cyTime: read ? daysFrom(-daysAgo, '09:15:00') : null,
    }
  }),
)

/** Workflow steps that wait for somebody. */
export default (server: Server) => {
  const table = server.table<Step>('core/workflowywstream', {
    rows: steps,
    owner: 'blRyId',
    see: 'owner',
    add: 'nobody',
    change: 'nobody',
  })
  // Finished steps are filtered out before paging, so they take up no places on a page. A step
  // that was read but not finished stays in the list.
  server.get('core/workflowywstream/myprocessingworkflow', ({ query, user }) =>
    pageOf(
      table.select(query, user).filter(({ jsTime }) => !jsTime),
      query,
    ),
  )
}
