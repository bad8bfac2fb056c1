import { consultationApi, type LegalConsultation } from '@/api/cityservice/legalserviceconsule'
import type { RecordList } from '@/components/page/recordList'
import { navTo } from '@/core/navigation'
import { useUserStore } from '@/store/user'
import { useBusiness } from '../../parts/business'

const tabs = [
  { id: '', name: '全部' },
  { id: 0, name: '待处理' },
  { id: 1, name: '已完成' },
]

/** Consultations as one side sees them; without `parameters` of a person they are the public ones. */
export function consultations(side: 'detail' | 'lawconsuledetail', parameters?: object): RecordList<LegalConsultation> {
  const { nameOf } = useBusiness()
  return {
    call: consultationApi.getPage,
    parameters: parameters ?? { isFinish: -1 },
    ...(parameters && { tabs, tabField: 'isFinish' }),
    // What was read meanwhile is marked so.
    card: {
      title: 'consuleContent',
      written: true,
      state: ({ unReadNum }) =>
        Number(unReadNum)
          ? { text: '未读', type: 'danger' }
          : { text: unReadNum === undefined ? '' : '已读', type: 'success' },
      lines: [
        {
          label: '咨询类型：',
          value: (row) => nameOf(row.businessExpertise),
          when: (row) => row.businessExpertise,
        },
        { label: '联系方式：', value: 'consultantTel', mask: 'tmPhone' },
        { label: '咨询时间：', value: 'createTime', dateformat: 'YYYY-MM-DD HH:mm' },
      ],
      // Among the public ones may be an own question: there its asker goes on.
      open: ({ id, createUserId }) =>
        navTo(
          `views/cityservice/legalservice/consule/${createUserId === useUserStore().userId ? 'detail' : side}`,
          { id, zixunUserId: createUserId },
          '1',
        ),
    },
  }
}
