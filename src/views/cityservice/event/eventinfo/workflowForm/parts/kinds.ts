import type { EventForm, EventKind } from './kind'
import { gongyong } from './kinds/gongyong'
import { jdjb } from './kinds/jdjb'
import { knsq } from './kinds/knsq'
import { renda } from './kinds/renda'
import { shehuizhian } from './kinds/shehuizhian'
import { sifatiaojie } from './kinds/sifatiaojie'
import { xingfangshixiang } from './kinds/xingfangshixiang'
import { yingshanghuanjing } from './kinds/yingshanghuanjing'

/** The first whose code occurs in that of the workflow; its events are sorted below the type of this name. */
const kinds: [code: string, root: string, kind: EventKind][] = [
  ['event_shza', '社会治安', shehuizhian],
  ['event_xcjf', '现场接访', gongyong],
  ['event_xfsx', '信访事项', xingfangshixiang],
  ['event_yshj', '营商环境', yingshanghuanjing],
  ['event_mdjf', '矛盾纠纷', gongyong],
  ['event_bxsm', '矛盾纠纷', gongyong],
  ['event_mssx', '民生事项', gongyong],
  ['event_yqfk', '疫情防控', gongyong],
  ['event_bmrx', '便民热线', gongyong],
  ['tongyong', '通用', gongyong],
  ['event_sjlb', '事件类别', gongyong],
  ['event_sftj', '矛盾纠纷', sifatiaojie],
  ['event_gslknsq', '困难诉求', knsq],
  ['event_renda', '人大代表建议', renda],
  ['event_jdjb', '监督举报', jdjb],
]

export function kindOf(workflow: string, { eventType = '' }: EventForm) {
  const [, root = '', kind = gongyong] = kinds.find(([code]) => workflow.includes(code)) ?? []
  return { kind, root: (workflow !== 'event_bxsm' && eventType) || root || eventType }
}

/** What a new report of these workflows is about; it is not asked. */
export const knownTypes: Record<string, EventForm> = {
  event_bmrx: {
    typeCode: '便民热线-民生事项',
    typeName: '民生事项',
    typeFullCode: '便民热线-民生事项,便民热线',
  },
  event_xxysm: { typeCode: '通用-其他纠纷', typeName: '其他纠纷', typeFullCode: '通用-其他纠纷,通用' },
}

const taskol = ['wtly', 'jjcd', 'zhiye'] as const

/** What the stored event keeps in `qtJson` beside time, place and voice note, by the whole code of the workflow. */
export const extraFields: Record<string, readonly (keyof EventForm)[]> = {
  event_sftj: ['caseSource', 'eventType1'],
  event_taskol_tongyong: taskol,
  event_taskol_qzsb_tongyong: taskol,
  event_renda: ['dbjb', 'dwzw', 'dbtshr', 'shjg'],
  event_jdjb_jb: ['jbdw', 'jbdwName', 'jbdwValue', 'jbry', 'jblx'],
  event_jdjb_zfgjpf: ['pfdw', 'pfdwName', 'pfdwValue', 'pf'],
}
