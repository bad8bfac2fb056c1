/*
 * Keeps the tree of event types as flat rows that point to their parent by `pid`, and serves it as
 * a tree again. `add` flattens `kinds` when the server starts, `fullNameOf` climbs from a type to
 * the top, and `below` nests what the query selects.
 */
import type { WorkEventType } from '../../../src/api/core/workeventtype'
import type { Server } from '../../core/server'
import { administered } from '../../core/table'

interface Kept {
  id: number
  pid: number
  name: string
  typeRemark: string
  /** The deployments that use it, joined by ","; all of them when empty. */
  areaPower: string
}

/** A text describes a type that has none below it. */
interface Branch {
  [name: string]: string | Branch
}

const kinds: Branch = {
  环境卫生: {
    垃圾清运: '垃圾桶满溢或垃圾没有及时清运',
    河道保洁: '河面、岸边有漂浮物或垃圾',
    乱倒渣土: '空地、路边有人倾倒建筑垃圾',
  },
  市政设施: {
    道路破损: '路面坑洼、塌陷或砖块松动',
    井盖缺失: '井盖丢失、破损或松动',
    照明故障: '路灯或楼道灯不亮',
  },
  公共安全: {
    消防隐患: {
      占用通道: '消防通道被车辆或杂物堵塞',
      飞线充电: '从楼上拉线给电动车充电',
    },
    高空坠物: '外墙、广告牌或窗户有掉落危险',
  },
  邻里关系: { 噪音扰民: '夜间噪音影响休息', 漏水纠纷: '楼上漏水，协商没有结果' },
  便民服务: '需要帮助办理的事情',
}

const table = (server: Server) => server.table<Kept>('core/workeventtype')

/** The type's names from the top down, joined by ",". */
export function fullNameOf(server: Server, id: unknown): string {
  // The top types have `pid` 0, which no row has as its id, so the climb ends there with an empty
  // text. Id 3 gives "环境卫生,河道保洁"; the filter keeps a comma from standing in front.
  const type = table(server).find(id)
  return type ? [fullNameOf(server, type.pid), type.name].filter(Boolean).join() : ''
}

export default (server: Server) => {
  const rows: Kept[] = []
  function add(branch: Branch, pid: number) {
    for (const [name, below] of Object.entries(branch)) {
      // Ids count from 1 in the order of `kinds`, each branch before what is below it. A new type
      // in the middle therefore shifts the ids of those after it.
      const id = rows.length + 1
      rows.push({ id, pid, name, typeRemark: typeof below === 'string' ? below : '', areaPower: '' })
      if (typeof below === 'object') add(below, id)
    }
  }
  add(kinds, 0)
  const types = server.table<Kept>('core/workeventtype', {
    rows,
    see: 'everyone',
    ...administered,
    like: ['name'],
    filters: { areaPower: ({ areaPower }, deployment) => !areaPower || areaPower.split(',').includes(deployment) },
  })
  // Starts from the top, so a type whose parent was filtered out is left out too, with everything
  // below it.
  const below = (found: Kept[], top: number): WorkEventType[] =>
    found
      .filter(({ pid }) => pid === top)
      .map(({ id, name, typeRemark }) => ({ id, name, typeRemark, children: below(found, id) }))
  server.get('core/workeventtype/tree', ({ query, user }) => below(types.select(query, user), 0))
}
