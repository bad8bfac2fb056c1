/*
 * Runs two boards on which enterprises post what they offer or look for. Both share the check of
 * required fields and the rule by which a post lapses, but differ in how a post becomes public: on
 * one it passes through a review state, on the other it shows as soon as it is added. Authors see
 * their own posts on either board, even lapsed ones.
 */
import type { SupplyDemandPost } from '../../../src/api/cityservice/gslsupplyinfo'
import { people, userOf } from '../../city/people'
import { beginningOf } from '../../core/beginning'
import { handledByItself } from '../../core/byItself'
import { refuse } from '../../core/refusal'
import type { Server } from '../../core/server'
import { daysFrom, now } from '../../core/time'
import { tell } from '../messages/tell'
import { isClerk } from './office'

type Post = SupplyDemandPost

/**
 * What an author may set on a reviewed post; the review state and the author's name are not among
 * them.
 */
const content = [
  'qyName',
  'contacts',
  'tel',
  'releaseType',
  'price',
  'validTime',
  'isCommunicate',
  'gxDescribe',
  'picture',
  'attachments',
] as const

function checkPost({ qyName, contacts, tel, releaseType }: Post) {
  if (!qyName || !contacts || !tel) throw refuse('请填写企业名称、联系人和联系电话')
  // Forms may send the type as text, so '1' counts as 1; a missing type becomes NaN, which is not
  // in the list.
  if (![0, 1, 2].includes(Number(releaseType))) throw refuse('请选择发布类型')
}

/**
 * Builds a sample post from an account that must exist in the city's people. Types 0 and 1 get a
 * price and an end 90 days after posting: one from 14 days ago runs for another 76. Type 2 gets
 * neither, and so never lapses by date.
 */
const post = (by: string, qyName: string, releaseType: number, gxDescribe: string, daysAgo: number, price = 0) => {
  const { nickname, phone } = people.find(({ username }) => username === by)!
  return {
    qyName,
    contacts: nickname,
    tel: phone,
    releaseType,
    ...(releaseType < 2 && { price, validTime: daysFrom(90 - daysAgo, '00:00:00') }),
    isCommunicate: daysAgo % 2,
    gxDescribe,
    createUserId: userOf(by),
    createUserName: nickname,
    createTime: daysFrom(-daysAgo),
  }
}
const restaurant = '荷塘人家餐饮有限公司'
const farm = '青禾绿源农业专业合作社'
const printer = '晨光印务有限公司'

/** What enterprises offer and look for: one board shows it once it was reviewed, the other one at once. */
export function posts(server: Server) {
  /** Nobody answers for what somebody has posted who has left. */
  const isValid = ({ validTime, createUserId }: Post) =>
    (!validTime || validTime > now()) && server.accounts.isInUse(createUserId)

  const reviewed = server.table<Post>('cityservice/gslsupplydemand', {
    like: ['qyName'],
    // The public sees a post only while it is both approved and valid; its author and the clerks
    // see it in any state.
    see: (row, user) =>
      (row.examineSign === '已通过' && isValid(row)) || row.createUserId === user.userId || isClerk(user),
    adding: checkPost,
    states: {
      field: 'examineSign',
      notify: ({ id, createUserId }, text) =>
        tell(server, createUserId, '企业服务', text, `views/cityservice/gsl/gslsupplyanddemand/see?id=${id}`),
      moves: [
        { to: '待审核', by: 'users', sets: content, adds: (_, { nickname }) => ({ createUserName: nickname }) },
        {
          from: '待审核',
          to: ['已通过', '未通过'],
          by: (_, user) => isClerk(user),
          // Type 0 is called 供给 and others 需求. The state is already the new one here, so the text
          // ends in 已通过审核 or 未通过审核.
          tell: ({ releaseType, gxDescribe, examineSign }) =>
            `您发布的${Number(releaseType) ? '需求' : '供给'}“${beginningOf(gxDescribe)}”${examineSign}审核`,
        },
      ],
    },
    rows: [
      post('neighbour', restaurant, 1, '采购本地时令蔬菜，每天约80公斤。', 3, 12000),
      post('newcomer', farm, 0, '大棚黄瓜和叶菜，每天采摘，可送城区。', 5, 3.5),
      post('refused', printer, 0, '包装盒、宣传册印刷，三天交货。', 11, 1800),
      post('refused', printer, 1, '求购二手覆膜机一台，成色八成新以上。', 14, 25000),
    ].map((one) => ({ ...one, picture: '', examineSign: '已通过' })),
  })
  // Approval goes through the same change as a clerk's, so it is bound to the same moves.
  handledByItself(
    server,
    reviewed,
    isClerk,
    ({ examineSign }) => examineSign === '待审核',
    ({ id }, call) => reviewed.change(call, { id, examineSign: '已通过' }),
  )

  server.table<Post>('cityservice/gslsupplyinfo', {
    like: ['qyName'],
    // Without a review there is no exception for clerks either: a lapsed post is left to its
    // author.
    see: (row, user) => isValid(row) || row.createUserId === user.userId,
    add: 'users',
    adding(row, { user }) {
      checkPost(row)
      // The account's name replaces any that was sent.
      row.createUserName = user.nickname
    },
    rows: [
      post('newcomer', farm, 2, '合作社有社员73户、温室大棚120座，常年供应蔬菜，自有冷库和配送车。', 1),
      post('neighbour', restaurant, 2, '经营家常菜和团餐，可承接单位食堂和会议用餐。', 2),
      post('newcomer', farm, 0, '有机肥育苗土，可零售，也可整车配送。', 3, 260),
      post('refused', printer, 0, '承接节日礼盒设计与印刷。', 7, 9.8),
      post('neighbour', restaurant, 1, '寻找能长期供应一次性环保餐盒的厂家。', 9, 8000),
    ],
  })
}
