// @vitest-environment node
import { expect, test } from 'vitest'
import { callsTo } from '../../core/callsTo'
import { buildServer } from '../../core/server'
import { workflowOf } from '../workflow/definition'
import { nextSteps, passOn } from '../workflow/passing'
import { begin } from '../workflow/saving'
import { mains } from '../workflow/store'
import epidemic from '.'
import { people } from './people'

const { server, fetch } = buildServer([epidemic])
const call = callsTo(() => fetch, 'control/')
const [worker, official] = ['worker', 'official'].map((name) => server.accounts.byName(name)!)

test.each([
  ['已解除管控人员', '普通人员 解除隔离', []],
  ['死亡人员', '死亡 解除隔离', []],
  ['治愈人员', '康复 医学治疗', ['人员转运：段雨桐']],
  ['确诊人员', '确诊 医学治疗', []],
])(
  'whoever is well again and becomes %s is %s; the office then lays before others %s',
  async (ryType, result, laid) => {
    const person = people(server).find(5)!
    Object.assign(person, { identity: '确诊', state: '医学治疗', pointWfId: null })
    await call('worker', 'POST dxcomonitor', { controlId: 5, monitorResult: 36.6 })
    const form = { userList: [{ id: 5 }], ryType }
    const { stream } = begin(server, workflowOf(server, { code: 'epidemic_identity' }), worker!, form)
    const task = { taskId: nextSteps(server, worker!, stream.id)[0]!.TaskId, taskName: '' }
    const nextInfo = [{ task, UserList: [], selectUserList: [String(official!.userId)], moreTimeLimit: [], dqTime: '' }]
    const [second] = passOn(server, worker!, { id: stream.id, nextInfo })
    passOn(server, official!, { id: second!.id })
    expect(`${person.identity} ${person.state}`).toBe(result)

    const before = mains(server).rows.length
    await call('official', 'POST dxcontrolpersonnel/arrange', { ids: [5] })
    const added = mains(server).rows.slice(0, mains(server).rows.length - before)
    expect(added.map(({ ywTitle }) => ywTitle)).toEqual(laid)
  },
)
