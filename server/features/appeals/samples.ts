/*
 * Turns a short table of enterprises and their troubles into full appeals, oldest first. Each
 * result pairs the row to store with what is needed to begin its workflow: whether it is new or
 * done, how many days ago it came and who accepts it. The community decides the district, the
 * street and the confidant, so these agree with the departments and accounts.
 */
import type { EnterpriseAppeal } from '../../../src/api/cityservice/dxwechatquestionco'
import { deptOf, pathTo } from '../../city/departments'
import { workedAt } from '../../core/time'
import { confidantOf, confidants } from '../confidants/people'

type Sample = [
  name: string,
  community: string,
  trade: string,
  problem: string,
  text: string,
  days: number,
  stage: 'new' | 'running' | 'solved',
]
/** Each came so many `days` ago; its `stage` is "new", "running" or "solved". */
const known: Sample[] = [
  ['澜川暖居供热有限公司', '站前社区', '供热', '资金融资', '供暖季前采购煤炭，短期贷款额度不够', 34, 'solved'],
  ['望湖游船旅游有限公司', '渔港社区', '旅游', '审批许可', '码头改造手续分属三个部门，不知先办哪个', 12, 'running'],
  ['青禾绿源农业专业合作社', '东风村', '农业', '用工招聘', '采收季缺临时工，希望帮助联系', 21, 'solved'],
  ['晨光印务有限公司', '晨光社区', '制造', '水电气暖', '厂区电压不稳，设备频繁停机', 3, 'new'],
  ['顺捷物流股份有限公司', '铁路社区', '物流', '道路交通', '货车限行后只能夜间进城，希望办理通行证', 16, 'running'],
  ['梅岭化工涂料有限公司', '松涛社区', '制造', '审批许可', '环评批复已超过承诺时限', 28, 'solved'],
  ['书香苑图书有限公司', '书院社区', '零售', '资金融资', '申请小微贷款两次未通过，想知道原因', 1, 'new'],
  ['荷塘人家餐饮有限公司', '荷塘社区', '餐饮', '水电气暖', '天然气管道改造影响营业', 9, 'running'],
  ['云台机械制造有限公司', '云台社区', '制造', '用工招聘', '缺少数控技工，希望与职校合作', 40, 'solved'],
  ['石桥杏花蜜业合作社', '杏花村', '农业', '道路交通', '进村桥梁限重，运蜜车辆无法通行', 24, 'solved'],
  ['碧波软件技术合伙企业', '碧波社区', '信息', '政策咨询', '不清楚申报高新企业补贴需要哪些材料', 0, 'new'],
]

/** The oldest first, with what their workflow begins with. */
export const samples = known
  .toSorted((one, other) => other[5] - one[5])
  .map(([coName, community, coTradeType, coProblems, coProblemOther, daysAgo, stage], place) => {
    // The two topmost levels are dropped, which leaves district, street and community in that
    // order.
    const [county, street, own] = pathTo(deptOf(community)).slice(2)
    // May find nobody. The appeal then has an empty confidentTel, which makes it one for
    // administrators.
    const official = confidantOf(coName, own?.deptId, confidants)
    const isDone = stage === 'solved'
    // Numbers are made from the place in the sorted list, so they differ from row to row and stay
    // the same between starts unless the list changes. Place 0, the one from 40 days ago, gets a
    // phone ending in 00 and 18 people; place 10 gets 10 and 18 + 110 = 128.
    const row = {
      coName,
      coOrganizationCode: `91153002MA0${String(70 + place).padStart(5, '0')}K${place % 10}`,
      coContacts: ['柴经理', '车厂长', '岑女士'][place % 3],
      coTel: `139000047${String(place).padStart(2, '0')}`,
      coPost: '负责人',
      coTradeType,
      coPeoples: 18 + place * 11,
      xsqBmName: county?.name,
      jdBmName: street?.name,
      sqBmName: own?.name,
      coProblems,
      coProblemOther,
      createTime: workedAt(-24 * daysAgo),
      confidentName: official?.nickname ?? '',
      confidentTel: official?.phone ?? '',
      submittedState: stage === 'new' ? '未受理' : '已受理',
      examineState: stage === 'new' ? '' : isDone ? '已办结' : '办理中',
      coSolutionState: isDone ? 1 : 0,
      pictureGather: /电压/.test(coProblemOther) ? '/admin/sys-file/sample/lamp.jpg' : '',
      ...(isDone && {
        coSolution: '已协调解决',
        solveRyname: (official ?? confidants[0])!.nickname,
        solveDeptName: county?.name,
        eventStatus: '已解决',
        eventContent: '处理及时',
        appraiseSatisfaction: '满意',
        appraiseContent: '很快有人上门',
      }),
    } as EnterpriseAppeal
    // Without a confidant of its own, the first one stands in as the account that accepts it, so
    // the list of confidants must not be empty.
    return { row, isNew: stage === 'new', isDone, daysAgo, by: (official ?? confidants[0])!.username }
  })
