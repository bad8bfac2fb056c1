/*
 * Builds the first wishes by taking each through its steps up to the one in its tuple. The entries
 * in `progress` and the state come from `noted`, as they do for wishes made in the app, so the two
 * cannot drift apart. The rest is filled in from `people` by the publisher's username.
 */
import { deptOf } from '../../city/departments'
import { people, userOf } from '../../city/people'
import { daysFrom } from '../../core/time'
import { noted, type WishRecord } from './steps'

type Sample = [type: '1' | '2', step: number, by: string, title: string, details: string, points: number]
const wishes: Sample[] = [
  ['2', 30, 'neighbour', '帮忙把旧书捐给学校', '两箱旧书太重，希望有人帮忙送到文昌小学。', 10],
  ['1', 40, 'resident', '想给孩子借一套小学课外书', '孩子上三年级，想借几本科普类图书，看完归还。', 5],
  ['2', 40, 'neighbour', '教老人用手机挂号', '家里老人不会在手机上预约挂号，希望有人上门教一次。', 10],
  ['1', 30, 'resident', '家里的旧轮椅需要修理', '轮椅左轮松动，老人出门不方便，希望有人帮忙修一修。', 8],
  ['2', 20, 'neighbour', '周末陪老人去医院复查', '周六上午九点，从杨柳社区到市人民医院。', 20],
  ['1', 20, 'newcomer', '需要一台二手电风扇', '刚搬到社区，想要一台能用的旧电风扇。', 5],
  ['1', 10, 'neighbour', '希望有人帮忙换厨房灯泡', '灯泡太高，自己够不着，灯泡已经买好。', 5],
  ['1', 10, 'newcomer', '想要一盆绿植', '独自租房，想在窗台养一盆好养活的绿植。', 3],
  ['2', 10, 'resident', '清理楼道里的旧家具', '三号楼二单元一楼堆着旧沙发，需要两三个人一起抬走。', 15],
  ['2', 10, 'neighbour', '给独居老人读报', '每周三下午一小时，老人眼睛不好，喜欢听新闻。', 10],
  ['1', 0, 'resident', '想学包粽子', '想跟着邻居学包粽子，可以自带材料。', 3],
]
const account = (username: string) => people.find((person) => person.username === username) as { phone: string }

/** From the oldest to the newest: lists show the newest first. */
export const samples = wishes
  .map(([wishType, step, by, title, demandDetails, integralNum], index): Partial<WishRecord> => {
    const { nickname, sex, phone, idcard, deptId } = people.find(({ username }) => username === by)!
    // A tuple that reaches step 20 must have another publisher than this claimant, since nobody
    // may claim a wish of their own.
    const claimant = wishType === '1' ? 'neighbour' : 'resident'
    // Of eleven wishes the first gets -11 and the last -1, which the doubling below makes -22 and
    // -2 days.
    const days = index - wishes.length
    let wish = {
      wishType,
      deptId: deptId ?? deptOf('杨柳社区'),
      fullName: nickname,
      sex,
      tel: phone,
      idcard,
      title,
      demandDetails,
      integralNum,
      releaseUserId: userOf(by),
      releaseUserName: nickname,
      releaseTime: daysFrom(days * 2, '10:20'),
      ratings: [],
    } as unknown as WishRecord
    for (const [stage, who] of [
      [0, by],
      [10, 'director'],
      [20, claimant],
      [30, claimant],
      [40, by],
    ] as const) {
      // A wish at step 20 runs through 0, 10 and 20 and stops at 30, with three entries in
      // `progress`.
      if (stage > step) break
      if (stage === 20) wish.handleUserId = userOf(claimant)
      if (stage === 30) wish.handleExplain = '已经上门帮忙，事情办好了。'
      if (stage === 40) wish.ratings = [{ evaluateNum: 5, evaluateContent: '热心又细致，非常感谢！', pictureArray: '' }]
      // The step must be set before `noted`, which chooses its texts by it. At 30 its own text is
      // empty and it falls back on `handleExplain`, so that too has to be there already.
      wish = { ...wish, step: stage }
      Object.assign(wish, noted(wish, account(who)))
    }
    return wish
  })
  .toReversed()
