/*
 * Supplies the example reports, instructions, notices and requests that the tables of this folder
 * start with. Small builders fill in the common fields from three fixed points: one officer, one
 * resident and a number of days counted back from today. Entries then override what differs. The
 * row types are imported as types only, so there is no loop at run time with the modules that
 * import these rows.
 */
import type { IntelligenceReport } from '../../../src/api/citydata/dxqingbaoinfo'
import { deptOf } from '../../city/departments'
import { people, userOf } from '../../city/people'
import { positionOf } from '../../city/plan'
import { daysFrom } from '../../core/time'
import type { Notice, Task } from './published'
import type { Request } from './requests'

/**
 * The names used here must exist among the sample people; a missing one fails on the first field
 * read from it, while the module loads.
 */
const account = (username: string) => people.find((one) => one.username === username)!
const officer = account('police')
const resident = account('resident')

/**
 * Without overrides a report is already confirmed, with infoStatus '1', so none of the samples
 * waits for a clerk. The times of the event and of the report are the same.
 */
const report = (
  days: number,
  typeCode: string,
  place: string,
  description: string,
  more: Partial<IntelligenceReport>,
): Partial<IntelligenceReport> => ({
  sbRyName: resident.nickname,
  sbRyIdcard: resident.idcard,
  sbRyTel: resident.phone,
  sbTime: daysFrom(days, '18:20:00'),
  sbRyJob: '普通群众',
  typeCode,
  deptId: officer.deptId,
  policeId: officer.userId,
  policeName: officer.nickname,
  ...positionOf(place),
  address: place,
  description,
  attachments: '[]',
  infoStatus: '1',
  createUserId: userOf('resident'),
  createTime: daysFrom(days, '18:20:00'),
  ...more,
})

/**
 * The third one overrides the status with '9' to show a report sent back, and so has no
 * validStatus.
 */
export const reports = [
  report(-2, '2', '杨柳社区', '3号楼地下室每晚有陌生人聚集，搬运大件行李。', {
    validStatus: 1,
    backReason: '已与房主核实，属临时仓储，已登记人员信息。',
  }),
  report(-9, '4', '荷塘社区', '有人在广场推销“高回报”理财产品，很多老人围观。', {
    validStatus: 1,
    backReason: '涉嫌虚假宣传，已联合市场监管部门处置。',
  }),
  report(-20, '1', '春晖社区', '看到一辆面包车停了一夜。', { infoStatus: '9', backReason: '车牌号和具体位置不清楚。' }),
]

// ---- What the police publish

const content = (...lines: string[]) => ({
  text: lines.join(''),
  html: lines.map((line) => `<p>${line}</p>`).join(''),
})

/**
 * The days are negative and double as the publication's number: -6 gives taskId 6, published six
 * days ago. Two tasks with the same days would therefore count as one publication.
 */
const task = (
  days: number,
  receiver: string,
  taskType: string,
  title: string,
  lines: string[],
  more: Partial<Task> = {},
): Partial<Task> => {
  const { userId, nickname, phone } = account(receiver)
  // Since the lines end in wide punctuation, joining them without blanks gives the same text that
  // published.ts derives from the HTML of a real publication.
  const { html, text } = content(...lines)
  return {
    taskId: -days,
    title,
    taskType,
    taskContent: html,
    taskConcentText: text,
    publishTime: daysFrom(days, '09:00:00'),
    createDeptId: officer.deptId,
    createUserId: officer.userId,
    createUserName: officer.nickname,
    createUserPhone: officer.phone,
    tattachments: '[]',
    receiveUserId: userId,
    receiveUserName: nickname,
    receiveUserPhone: phone,
    status: 0,
    ...more,
  }
}

/**
 * Each receiver gets the same three, one per stage: 0 untouched, 2 under way, 3 with feedback.
 * That makes six rows but only three taskIds: 1, 6 and 15.
 */
export const instructions = ['worker', 'director'].flatMap((receiver) => [
  task(-1, receiver, '1', '排查出租房屋消防通道', [
    '请在一周内走访辖区内的群租房，重点查看楼道是否堆放杂物、电动车是否进楼充电。',
    '发现隐患请拍照反馈。',
  ]),
  task(-6, receiver, '2', '协助张贴防诈骗宣传单', ['请在各单元门口张贴防诈骗宣传单，并提醒独居老人。'], {
    status: 2,
  }),
  task(-15, receiver, '3', '核对流动人口信息', ['请核对杨柳社区5号楼租住人员的登记信息。'], {
    status: 3,
    feedbackTime: daysFrom(-12, '16:45:00'),
    feedbackContent: '已核对12户，其中2户已搬离，信息已更新。',
    attachments: '[]',
  }),
])

/**
 * With no readers given, the notice is unread for all three receivers. The satisfies check catches
 * wrong fields but keeps the exact type, so receivers and readers are not optional for users of
 * the rows.
 */
const notice = (days: number, publishType: string, title: string, lines: string[], readers: number[] = []) => {
  const { html, text } = content(...lines)
  const receivers = ['worker', 'director', 'official'].map(userOf)
  return {
    title,
    publishType,
    publishContent: html,
    publishContentText: text,
    publishTime: daysFrom(days, '10:30:00'),
    publishDeptId: officer.deptId,
    publishUser: officer.nickname,
    publishUserPhone: officer.phone,
    attachments: '[]',
    createUserId: officer.userId,
    receivers,
    readers,
  } satisfies Partial<Notice>
}

/**
 * The second has been read by the worker, who sees it with status 1 while the other two see 0.
 */
export const notices = [
  notice(-1, '2', '近期电动车盗窃情况通报', [
    '近一个月，柳荫街道共接报电动车被盗警情7起，多发生在夜间未上锁的车棚。',
    '请各社区提醒居民加装防盗锁，夜间加强巡查。',
  ]),
  notice(-8, '1', '上季度辖区治安情况报告', ['上季度刑事警情同比下降12%，邻里纠纷警情有所上升。'], [userOf('worker')]),
]

// ---- What people ask for

const request = (days: number, step: number, type: string, applyContent: string, more: Partial<Request> = {}) => {
  // Inspection and answer fall on the day after the request: one made on day -4 at 11:05 is
  // inspected on day -3 at 09:10 and answered at 15:30. Keep days at -1 or below, or these would
  // lie in the future.
  const inspected = { inspectUserName: officer.nickname, inspectTime: daysFrom(days + 1, '09:10:00') }
  const answered = {
    feedbackUserName: officer.nickname,
    feedbackTel: officer.phone,
    feedbackTime: daysFrom(days + 1, '15:30:00'),
  }
  // The flags follow from step: 2 gives serviceInspect 1 and serviceFeedback 1, so they cannot
  // disagree with it unless more overrides them.
  return {
    applyName: resident.nickname,
    applyTitle: '',
    applyIdcard: resident.idcard,
    applyIdentityCode: '1',
    applyIdentityName: '1',
    applyTypeCode: type,
    applyTypeName: type,
    acceptDeptId: deptOf('柳荫派出所'),
    acceptDeptName: '柳荫派出所',
    applyContent,
    createUserId: userOf('resident'),
    createTime: daysFrom(days, '11:05:00'),
    step,
    serviceInspect: Number(step > 0),
    serviceSign: 1,
    serviceReason: '信息属实，已受理。',
    ...inspected,
    serviceFeedback: Number(step > 1),
    ...answered,
    serviceEvaluate: 0,
    ...more,
  } satisfies Partial<Request>
}

/**
 * Both are answered, so nothing is left to handle. The first still has serviceEvaluate 0 and waits
 * for the resident's opinion; the second already has one.
 */
export const requests = [
  request(-4, 2, '2', '老人行动不便，希望民警上门办理身份证。', {
    feedbackContent: '已于今日下午上门采集信息，证件办好后由社区送达。',
  }),
  request(-30, 2, '1', '想了解孩子落户需要哪些材料。', {
    feedbackContent: '请携带出生证明、父母身份证和户口本到窗口办理。',
    serviceEvaluate: 1,
  }),
]
