import { refuse } from '../../core/refusal'
import type { Server } from '../../core/server'
import { workflow } from '../workflow/definition'

const code = 'cvra_csxj'
const known = { placeName: '场所名称', placeType: '类型', placeAddress: '地址', placeContacts: '负责人' }
const results = ['合格', '需整改'].map((label) => ({ label, value: label }))

/** Inspections of places, begun by scanning a place's code. */
export default (server: Server) => {
  const apply = 'views/core/workflow/workflowYwMain/workflowApply?type=create&code=cvra_csxj'
  server.menu('日常工作', [['场所巡检', 'scan', 'purple', apply, 'signedIn']], { staff: true })
  const column = [
    ...Object.entries(known).map(([prop, label]) => ({ type: 'input', prop, label, readonly: true })),
    { type: 'radio', prop: 'result', label: '检查结果', dicData: results, required: true, rules: [{ required: true }] },
    { type: 'textarea', prop: 'problem', label: '发现的问题', displayField: 'result', displayValue: '需整改' },
  ]
  server.table('core/dataappconfig').add({ appCode: code, appName: '场所巡检', formConfig: JSON.stringify({ column }) })
  workflow<{ placeName: string; result: string }>(server, {
    code,
    name: '场所巡检',
    dataApp: code,
    may: ({ placeName }) => {
      if (!placeName) throw refuse('请先扫描场所码')
    },
    title: ({ placeName = '' }) => `${placeName}巡检`,
    steps: {
      inspect: { name: '现场检查', start: true, next: [{ to: 'mend', when: ({ result }) => result === '需整改' }] },
      mend: { name: '督促整改', who: () => server.accounts.having('ROLE_GRID'), formMode: '查看' },
    },
  })
}
