/*
 * Describes how mediation cases are listed and what their states are called. `state` and `at` come
 * from one table over the field `state`, and the cards show the first of them. `cases` joins this
 * with the caller's parameters, so different pages can share the same cards and differ only in
 * what they ask for and pass on.
 */
import { type MediationApplication, mediationApi } from '@/api/cityservice/legalservicedisputemediation'
import { text } from '@/components/form/rowKinds'
import type { RecordList } from '@/components/page/recordList'
import { states } from '@/components/page/states'
import { navTo } from '@/core/navigation'
import { folder } from './folder'

export const { state, at } = states('state', {
  '-1': ['草稿'],
  0: ['预约中', 'warning'],
  1: ['已读'],
  2: ['预约成功', 'success'],
  3: ['拒绝', 'danger'],
  4: ['取消预约'],
  5: ['调解成功', 'success'],
  6: ['调解不成功', 'danger'],
  7: ['放弃调解'],
})

/** A list of cases; `given` goes with a tapped one to its page and says who looks. */
export const cases = (parameters: object, given: object, title?: string): RecordList<MediationApplication> => ({
  title,
  call: mediationApi.getPageMediation,
  parameters,
  panel: [
    text('纠纷描述', 'disputeDescribe'),
    text('调解员', 'mediatorName'),
    text('调解组织', 'mediationOrganizationName'),
  ],
  card: {
    title: 'disputeDescribe',
    written: true,
    state,
    lines: [
      { label: '创建时间：', value: 'createTime', dateformat: 'YYYY-MM-DD HH:mm' },
      { value: ({ isOnline }) => (Number(isOnline) === 1 ? '线上申请' : '现场调解') },
      { label: '调解员：', value: 'mediatorName', when: ({ mediatorId }) => mediatorId },
      { label: '调解组织：', value: 'mediationOrganizationName', when: (row) => row.mediationOrganizationId },
    ],
    // `given` is spread last, so an `id` in it would replace that of the tapped case.
    open: ({ id }) => navTo(`${folder}/common/appointment/detail`, { id, ...given }),
  },
})
