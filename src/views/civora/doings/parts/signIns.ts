import { type DoingsSign, doingsSignApi } from '@/api/civora/dxdoingstysign'
import type { RecordList } from '@/components/page/recordList'
import { usePage } from '@/platform/pages'
import { useUserStore } from '@/store/user'

/** The user's own sign-ins at the activity that the page names. */
export const ownSignIns = (): RecordList<DoingsSign> => ({
  call: doingsSignApi.fetchList,
  parameters: { doingsId: usePage().query.id, signUserId: useUserStore().userId },
  card: {
    title: 'signUserName',
    lines: [
      { label: '签到时间：', value: 'signTime' },
      { label: '签到地址：', value: 'address' },
    ],
  },
})
