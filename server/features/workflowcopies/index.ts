import type { YwCopyInfo } from '../../../src/api/core/workflowywcopyinfo'
import type { Server } from '../../core/server'
import { daysFrom } from '../../core/time'

const matters = [
  ['路灯不亮', '市政设施报修'],
  ['楼道堆放杂物', '消防隐患整改'],
  ['井盖松动', '市政设施报修'],
  ['邻里噪音', '矛盾纠纷调解'],
  ['健身器材损坏', '公共设施维修'],
]
const places = ['杨柳社区', '荷塘社区', '春晖社区', '晨光社区', '望湖社区']

/** Copies of workflow instances that were sent to the sample worker. */
const rows = Array.from({ length: 25 }, (_, index): YwCopyInfo => {
  const [matter, wfName] = matters[index % 5]!
  return {
    ywId: 9001 + index,
    ywTitle: `${places[Math.floor(index / 5)]}${matter}的办理`,
    wfName: wfName!,
    jsRyId: 5,
    ksTime: daysFrom(-index - 1, '09:10:00'),
    jsTime: daysFrom(-index, '08:30:00'),
    cyTime: index % 3 ? daysFrom(-index, '11:05:00') : null,
  }
})

export default (server: Server) => {
  server.table<YwCopyInfo>('core/workflowywcopyinfo', {
    rows,
    key: 'ywId',
    owner: 'jsRyId',
    see: 'owner',
    add: 'nobody',
    change: 'nobody',
    filters: {
      startTimeByJsTime: ({ jsTime }, day) => jsTime >= day,
      endTimeByJsTime: ({ jsTime }, day) => jsTime.slice(0, 10) <= day.slice(0, 10),
      cyType: ({ cyTime }, type) => (type === 'isNull') === (cyTime === null),
    },
  })
}
