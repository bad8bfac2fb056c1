/*
 * Links enterprises with their contact people and records the visits that officials pay them. The
 * archives, made from `confidants`, tie a person to an archive id, and the list of firms works out
 * on each request which archive looks after which firm. Nothing of this is stored with the firm,
 * so it changes as soon as a confidant can no longer act. A visit is made in two steps: signing in
 * stores the place, and a later change fills in the talk.
 */
import type { ConfidantArchive } from '../../../src/api/cityservice/dxwechatcreatearchives'
import type { EnterpriseInfo } from '../../../src/api/cityservice/enterpriseinfo'
import type { EnterpriseVisit } from '../../../src/api/cityservice/enterprisesign'
import type { EconomicOrg } from '../../../src/api/citydata/dxjcfeigongyouzhijj'
import { department } from '../../city/departments'
import { people } from '../../city/people'
import { refuse } from '../../core/refusal'
import type { Server } from '../../core/server'
import { daysFrom } from '../../core/time'
import { ableFor } from '../appeals/appeals'
import { confidantOf, confidants, isConfidant } from './people'

/**
 * The ids follow the order of `confidants` and start at 1, which leaves 0 free to mean "nobody" in
 * the list of firms.
 */
const archives = confidants.map(({ userId, nickname, sex, phone, deptId, jobtitle }, index) => ({
  id: index + 1,
  userId,
  name: nickname!,
  sex: sex === '男' ? 1 : 2,
  tel: phone!,
  work: `${department(deptId)!.name}人民政府`,
  job: jobtitle!,
}))

/** The contact people of enterprises, and the visits that officials pay them. */
export default (server: Server) => {
  const pages = 'views/cityservice'
  server.menu('企业服务', [['知心人名片', 'people', 'pink', `${pages}/confident/view`, 'signedIn']], {
    when: isConfidant,
  })
  server.menu(
    '企业服务',
    [
      ['企业走访', 'company', 'green', `${pages}/enterprise/index`, 'signedIn'],
      ['走访打卡', 'clock', 'orange', `${pages}/enterprise/sign`, 'signedIn'],
    ],
    { city: true },
  )

  const known = server.table<ConfidantArchive>('cityservice/dxwechatcreatearchives', {
    owner: 'userId',
    see: 'owner',
    rows: archives,
  })
  // Whoever asks gets their own.
  const ownOf = (userId?: number) => known.rows.find((one) => one.userId === userId) ?? null
  server.post('cityservice/dxwechatcreatearchives/getEntityByParam', ({ user }) => ownOf(user.userId))

  /** The firms that the city has on record: those of a confidant, or all that one may have visited, the own ones first. */
  const firms = server.table<EconomicOrg>('citydata/dxjcfeigongyouzhijj')
  server.city.get('cityservice/enterpriseinfo/list', ({ query, user }) => {
    // Worked out anew for each request, so a confidant whose account has closed loses the firms to
    // the others.
    const able = ableFor(server).filter(isConfidant)
    const all = firms.rows.map(({ id, qiyeName, qiyeCode, deptId }): EnterpriseInfo => {
      const archiveId = ownOf(confidantOf(qiyeName, deptId, able)?.userId)?.id ?? 0
      return { id, enterpriseName: qiyeName, enterpriseCode: qiyeCode, archiveId }
    })
    // For a user without an archive `wanted` is undefined and becomes NaN, which equals no id: no
    // firm is then an own one, and the order stays as it was.
    const isOf = (wanted: unknown) => (firm: EnterpriseInfo) => firm.archiveId === Number(wanted)
    // The query is text, so "0" counts as given too and finds the firms that have no confidant.
    if (query.archiveId) return all.filter(isOf(query.archiveId))
    const isOwn = isOf(ownOf(user.userId)?.id)
    // True counts as 1, so own firms move to the front. The sort is stable and keeps the order
    // within both groups.
    return all.toSorted((one, other) => Number(isOwn(other)) - Number(isOwn(one)))
  })

  const talk = ['meetSituation', 'difficultCollect', 'enterprisePurchase', 'expandThinking'] as const
  server.table<EnterpriseVisit>('cityservice/enterprisesign', {
    see: 'owner',
    add: 'city',
    change: 'owner',
    // A missing coordinate becomes NaN and an empty one 0, and both are refused.
    adding({ fixedLng, fixedLat }) {
      if (!Number(fixedLng) || !Number(fixedLat)) throw refuse('请定位后再打卡签到！')
    },
    changing(row, before) {
      // Signing in asks for none of this; a change is accepted only with the enterprise and all
      // four texts of `talk`.
      if (!row.enterpriseId || talk.some((field) => !row[field])) throw refuse('请把走访信息填写完整')
      // Where somebody was stays as it was.
      const { fixedLng, fixedLat, fixedName } = before
      // Overwrites whatever place the change has sent with the one from signing in.
      Object.assign(row, { fixedLng, fixedLat, fixedName })
    },
    rows: ['worker', 'official'].flatMap((username) => {
      // Each of the two gets a visit that has only been signed in, still to be filled in, and a
      // complete one from a week earlier.
      const { userId: createUserId } = people.find((one) => one.username === username)!
      const place = { fixedLng: 121.0085, fixedLat: 43.0042, fixedName: '澜川市湖滨区兴业路34号', createUserId }
      return [
        { ...place, createTime: daysFrom(-1, '15:10:00') },
        {
          ...place,
          createTime: daysFrom(-8, '10:05:00'),
          enterpriseId: 8,
          enterpriseName: '荷塘人家餐饮有限公司',
          enterpriseCode: '153002000000008',
          meetSituation: '与经理在店内见面，介绍了用工和经营情况。',
          difficultCollect: '门前缺少停车位，已转交市政设施科。',
          enterprisePurchase: '每天采购蔬菜约80公斤，主营家常菜和团餐。',
          expandThinking: '建议与周边单位签订团餐，并在供需平台发布采购信息。',
          files: '/admin/sys-file/sample/evening.jpg',
        },
      ]
    }),
  })
}
