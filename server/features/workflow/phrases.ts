/*
 * Fills the dictionaries and the table of stock phrases, and answers requests for the phrases that
 * match. `texts` holds the workflow wording, which `phrases` turns into rows when it is called
 * with a server. A row's `systemType` is a value of the first dictionary, and its `modelType`, for
 * workflows, one of the second.
 */
import type { PhraseTemplate } from '../../../src/api/core/workflowywmodel'
import { userOf } from '../../city/people'
import type { Server } from '../../core/server'

const types = ['审批意见', '办理意见', '退回意见']

/**
 * Without a third element a phrase becomes '通用' below; with one, such as 'minzheng_lsjz', it
 * carries that workflow's code instead.
 */
const texts: [type: string, text: string, workflow?: string][] = [
  ['审批意见', '情况属实，材料齐全，同意。'],
  ['审批意见', '拟同意，请按程序办理。'],
  ['审批意见', '不符合办理条件，不同意。'],
  ['办理意见', '已现场核实，情况属实。'],
  ['办理意见', '已联系申请人，约定三日内上门办理。'],
  ['办理意见', '已办理完成，申请人表示满意。'],
  ['办理意见', '家庭收入已核对，符合救助标准。', 'minzheng_lsjz'],
  ['退回意见', '材料不全，请补充后重新提交。'],
  ['退回意见', '照片不清晰，请重新拍摄上传。'],
  ['退回意见', '地址不详，请写明小区、楼栋和门牌号。'],
  ['退回意见', '不属于本部门职责，请转相关部门办理。'],
  ['退回意见', '缺少收入证明，请补充近三个月的流水。', 'minzheng_lsjz'],
]

/** Standard wording from which handlers write their opinions. */
export function phrases(server: Server) {
  server.dict('model_type', [
    { value: 'Workflow', label: '流程审批' },
    { value: 'Message', label: '消息通知' },
  ])
  // Named after the value 'Workflow' above, so the two must change together.
  server.dict(
    'Workflow',
    types.map((name) => ({ value: name, label: name })),
  )
  const table = server.table<PhraseTemplate>('core/workflowywmodel', {
    see: 'users',
    like: ['scriptModel', 'modelExclusiveType'],
    rows: [
      ...texts.map(([modelType, scriptModel, modelExclusiveType = '通用']) => ({
        systemType: 'Workflow',
        modelType,
        modelExclusiveType,
        scriptModel,
        createUserId: userOf('admin'),
      })),
      {
        systemType: 'Message',
        modelType: '提醒',
        modelExclusiveType: '通用',
        scriptModel: '您有一个事项即将到期，请尽快办理。',
        createUserId: userOf('admin'),
      },
    ],
  })
  // Only these three fields of the body narrow the choice; others sent along are ignored.
  server.post('core/workflowywmodel/getScript', ({ body, user }) => {
    const { modelExclusiveType, modelType, createUserId } = body<PhraseTemplate>()
    return table.select({ modelExclusiveType, modelType, createUserId }, user)
  })
}
