/*
 * Leads a wish through the steps 0, 10, 20, 30 and 40: published, accepted, claimed, done and
 * rated. The `moves` of the table say who may take which step and with what fields; `noted` adds
 * the entry to `progress`, and `newsAfter` then sends the messages and, at 40, pays the helper.
 * The routes for claiming, finishing and rating all end in `wishes.change`, so the same rules hold
 * for them. Closing an account works on the rows directly and therefore has to do the notes and
 * the news itself.
 */
import type { StepCount, Wish } from '../../../src/api/civora/dxwishbusiness'
import { mayServe } from '../../../src/views/civora/parts/mayServe'
import type { Account } from '../../core/accounts'
import { handledByItself } from '../../core/byItself'
import { renewNumbers } from '../../core/holders'
import { refuse } from '../../core/refusal'
import type { Server } from '../../core/server'
import { now } from '../../core/time'
import { kinds, newsOf } from './news'
import { samples } from './samples'
import { noted, type WishRecord } from './steps'

type Rated = { businessId: number; starsNum: number; content?: string; picture?: string }

const form = ['deptId', 'fullName', 'sex', 'tel', 'idcard', 'title', 'demandDetails', 'wishType'] as const

/** Micro-wishes and requests for volunteers, from publishing to the rating. */
export default (server: Server) => {
  server.menu('社区生活', [
    ['志愿服务', 'volunteer', 'green', 'views/civora/wallVolunteer/index', 'signedIn'],
    ['微心愿', 'wish', 'pink', 'views/civora/wallWish/index', 'signedIn'],
  ])
  for (const [type, name, icon, colour] of [
    ['1', '心愿认领', 'wish', 'red'],
    ['2', '志愿认领', 'volunteer', 'teal'],
  ] as const) {
    const { desk } = kinds[type]
    // `kindOf`, `hasToDo` and `wishes` are constants declared further down. They can be used in
    // these callbacks only because the callbacks run later; calling one during this loop would
    // throw.
    const mayEnter = (user: Account) => mayServe(type, kindOf(user))
    server.menu('社区生活', [[name, icon, colour, `${desk}/index`, 'signedIn']], { when: mayEnter })
    // Whoever has claimed something finds it until it is done, also when the desk is closed to them meanwhile.
    server.menu('社区生活', [['我的办理', icon, colour, `${desk}/myIndex`, 'signedIn']], {
      when: (user) => !mayEnter(user) && hasToDo(type, user),
    })
  }
  server.homeTiles('一键办理', [
    ['志愿服务', 'Volunteers', 'volunteer', 'Green', 'views/civora/wallVolunteer/index', 'signedIn'],
  ])
  server.homeTiles('便民服务', [['微心愿', 'Wishes', 'wish', 'Pink', 'views/civora/wallWish/index', 'signedIn']])

  const volunteers = server.table<{ createUserId: number; zyzlx: string }>('civora/sqspzyzgl')
  // The last registration counts. Whoever has none gets undefined, which `mayServe` then has to
  // judge.
  const kindOf = ({ userId }: Account) => volunteers.having('createUserId', userId).at(-1)?.zyzlx
  const hasToDo = (type: Wish['wishType'], user: Account) =>
    wishes.rows.some((wish) => wish.wishType === type && isClaimant(wish, user) && Number(wish.step) === 20)
  const serves = ({ wishType, releaseUserId }: WishRecord, user: Account) =>
    releaseUserId !== user.userId && mayServe(wishType, kindOf(user))
  // Nobody sets the points for their own wish.
  const accepts = ({ releaseUserId }: WishRecord, user: Account) =>
    releaseUserId !== user.userId && server.can(user, 'DXROLE_CITY')
  const isClaimant = ({ handleUserId }: WishRecord, { userId }: Account) => handleUserId === userId
  // Decides who gets the phone numbers, and who sees a wish before the community has accepted it.
  const isConcerned = (wish: WishRecord, user: Account) =>
    wish.releaseUserId === user.userId || isClaimant(wish, user) || server.can(user, 'DXROLE_CITY')

  /** Those who have registered to help with what is of this kind: its neighbours, or all where none lives near. */
  function volunteersFor(wish: WishRecord) {
    // `serves` alone is not enough: it leaves people without a registration to `mayServe`, while
    // here they are to be left out in any case.
    const registered = server.accounts.all.filter((user) => kindOf(user) && serves(wish, user))
    const near = registered.filter(({ deptId }) => deptId === Number(wish.deptId))
    return near.length ? near : registered
  }
  /** Those of the community that was asked: the publisher is given their number. */
  const isClerk = (user: Account, wish: WishRecord) => user.deptId === Number(wish.deptId) && accepts(wish, user)
  // `accepts` leaves out the publisher, so clerks are not asked to deal with a wish of their own.
  const clerksFor = (wish: WishRecord) =>
    server.accounts.orAdmins(server.accounts.having('ROLE_WORK', Number(wish.deptId)), (user) => accepts(wish, user))
  const { newsAfter, offerAgain, tellGone } = newsOf(server, volunteersFor, clerksFor)

  const wishes = server.table<WishRecord>('civora/dxwishbusiness', {
    owner: 'releaseUserId',
    see: (wish, user) => Number(wish.step) >= 10 || isConcerned(wish, user),
    // The phone number is for those who deal with the wish, the ID number for nobody in the app.
    shows: ({ idcard, progress, ratings, tel, ...wish }, user) => ({
      ...(wish as WishRecord),
      ...(user && isConcerned(wish as WishRecord, user) && { tel }),
    }),
    like: ['title'],
    filters: { step: (wish, steps) => steps.split(',').includes(String(wish.step)) },
    // `Object.hasOwn` also turns away names that objects inherit, such as "toString", for which
    // `kinds` would have no title or pages. Name, time and the empty ratings are set here over
    // whatever the form contained.
    adding(wish, { user }) {
      if (!Object.hasOwn(kinds, wish.wishType)) throw refuse('提交的内容无法识别')
      Object.assign(wish, { releaseUserName: user.nickname, releaseTime: now().slice(0, 16), ratings: [] })
    },
    // The wish already has its new step here, and the news is looked up by it. Step 0 has none,
    // hence the `?.`.
    changing: (wish, _, { user }) => newsAfter(wish)?.(wish, user),
    states: {
      field: 'step',
      moves: [
        { to: 0, by: 'users', sets: form, adds: noted },
        { from: 0, to: 'gone', by: 'owner' },
        { from: 0, to: 10, by: accepts, sets: ['integralNum'], adds: noted },
        { from: 10, to: 20, by: serves, adds: (wish, user) => ({ ...noted(wish, user), handleUserId: user.userId }) },
        { from: 20, to: 30, by: isClaimant, sets: ['handleExplain', 'handlePicture'], adds: noted },
        { from: 30, to: 40, by: 'owner', sets: ['ratings'], adds: noted },
      ],
    },
    rows: samples,
  })

  // `noted` copies the phone number into each entry of `progress`, so a changed number has to be
  // carried into those copies too.
  renewNumbers(server.accounts, () => wishes.rows.flatMap(({ progress }) => progress))
  // What somebody had claimed waits for another one; what was published goes, unless it is done: that is paid.
  const isOpen = ({ step }: WishRecord) => Number(step) < 40
  server.accounts.whenClosed(
    (user) =>
      wishes.rows.filter((wish) => isOpen(wish) && (wish.releaseUserId === user.userId || isClaimant(wish, user))),
    (wish, user) => {
      const step = Number(wish.step)
      if (isClaimant(wish, user)) {
        // At step 30 the help has been given: the wish stays as it is and waits for its rating.
        if (step !== 20) return
        // Takes back the entry of the claim, so that `progress` ends with the acceptance again, as
        // fits step 10. The state is written out because `noted` would add a second entry for the
        // acceptance.
        wish.progress.pop()
        Object.assign(wish, { step: 10, businessState: '待认领', handleUserId: undefined })
        offerAgain(wish)
      } else if (step === 30) {
        // `noted` chooses its texts by the step and is evaluated before the assignment, so it
        // needs a copy that already stands at 40. The wish ends without a rating, and the call of
        // `newsAfter` below pays the helper.
        Object.assign(wish, { step: 40 }, noted({ ...wish, step: 40 }, user))
        newsAfter(wish)?.(wish, user)
      } else {
        // Reached at steps 0, 10 and 20. At 20 there is a claimant, whom `tellGone` informs;
        // before that it does nothing.
        wishes.remove(wish.id)
        tellGone(wish)
      }
    },
  )

  const folder = 'civora/dxwishbusiness'
  server.post(`${folder}/getByBusinessAll`, ({ body, user }) => {
    const wish = wishes.seen(body<{ businessId: number }>().businessId, user)
    // The community can be called by everybody, the people only by those who deal with the wish.
    const processInfo = wish.progress.map((entry) =>
      entry.handleType === '受理' || isConcerned(wish, user) ? entry : { ...entry, handleUserTel: '' },
    )
    return { businessInfo: wishes.shown(wish, user), processInfo, evaluateInfo: wish.ratings }
  })
  server.post(`${folder}/getStepNum`, ({ body, user }): StepCount[] => {
    const { title, wishType } = body<Wish>()
    // `select` is given the user, so wishes hidden from them are not counted. Steps 10, 20, 10
    // become two wishes at 10 and one at 20; a step without wishes is absent from the answer.
    const steps = wishes.select({ title, wishType }, user).map((wish) => Number(wish.step))
    return [...new Set(steps)].map((one) => ({ step: one, stepNum: steps.filter((other) => other === one).length }))
  })
  // Nothing but the id is taken from the body.
  server.post(`${folder}/renLing`, (call) => wishes.change(call, { id: call.body<Wish>().id, step: 20 }).id)
  // `step` comes after the body, so the request cannot choose another one.
  server.post(`${folder}/banLi`, (call) => wishes.change(call, { ...call.body<Wish>(), step: 30 }).id)
  server.post(`${folder}/pingLun`, (call) => {
    const { businessId, starsNum, content = '', picture = '' } = call.body<Rated>()
    // Whole stars from 0 to 5: 4.6 and 9 both become 5, -2 becomes 0. `|| 0` has to stand inside,
    // as `Math.max` and `Math.min` would pass NaN on.
    const evaluateNum = Math.min(Math.max(Math.round(Number(starsNum)) || 0, 0), 5)
    const ratings = [{ evaluateNum, evaluateContent: content, pictureArray: picture }]
    return wishes.change(call, { id: businessId, step: 40, ratings }).id
  })

  // The acceptance goes through `wishes.change`, so the entry in `progress` and the offer to
  // volunteers follow as they do after one by hand. It sets 5 points.
  handledByItself(
    server,
    wishes,
    isClerk,
    ({ step }) => Number(step) === 0,
    ({ id }, call) => wishes.change(call, { id, step: 10, integralNum: 5 }),
  )
}
