/*
 * Builds the rows that the task tables start with: four tasks, five log entries and one
 * assessment. `task` and `entry` expand short descriptions into full records, looking people up by
 * username and turning day offsets into times. The rows refer to each other by task id, and all
 * are made on load, so their dates count from that moment.
 */
import type { TaskLogEntry, WorkTask } from '../../../src/api/core/dxtask'
import { department } from '../../city/departments'
import { people, userOf } from '../../city/people'
import { daysFrom } from '../../core/time'

/**
 * In the order of the task_type dictionary: code 1 stands at index 0, hence `type - 1` below.
 */
const types = ['常规任务', '准入事项', '调度中心', '巡逻任务', '入户签到']
/**
 * The username has to exist in `people`; for an unknown one, reading the nickname fails on load.
 */
const who = (username: string) => people.find((account) => account.username === username)!
/**
 * Goes through the usernames in the same order as `names`, so the two lists match entry by entry;
 * without usernames both are ''.
 */
const ids = (usernames: string[]) => usernames.map(userOf).join()
const names = (usernames: string[]) => usernames.map((username) => who(username).nickname).join()

interface Sample {
  type: number
  state: WorkTask['taskState']
  /**
   * Set by hand to agree with the state: 100 where the task awaits assessment or is finished, less
   * while it is open.
   */
  progress: number
  /** Days from now on which it began and has to be done. */
  from: number
  to: number
  by: string
  leader: string
  helpers?: string[]
  copied?: string[]
  score?: number
  urged?: boolean
  describe: string
  standard?: string
}

/**
 * Helpers make it a 部门任务, otherwise it is a 个人任务. With from -9 and to -2 it was created nine days
 * ago at 08:30, began at 09:00 and was due two days ago at 18:00, so it is overdue.
 */
function task(id: number, taskName: string, sample: Sample): Partial<WorkTask> {
  const { type, state, progress, from, to, by, leader, helpers = [], copied = [], urged } = sample
  const { nickname, deptId } = who(leader)
  return {
    id,
    taskName,
    taskMainType: helpers.length ? '部门任务' : '个人任务',
    taskTypeCode: String(type),
    taskTypeLabel: types[type - 1]!,
    taskDescribe: sample.describe,
    leaderUserId: userOf(leader),
    leaderUserName: nickname!,
    taskDeptId: deptId!,
    taskDeptName: department(deptId)!.name,
    canyurenUserId: ids(helpers),
    canyurenUserName: names(helpers),
    copyUserId: ids(copied),
    copyUserName: names(copied),
    createUserId: userOf(by),
    createTime: daysFrom(from, '08:30:00'),
    taskStartTime: daysFrom(from, '09:00:00'),
    taskEndTime: daysFrom(to, '18:00:00'),
    taskScore: sample.score ?? 10,
    assessmentStandard: sample.standard ?? '按时完成，记录完整。',
    taskProgress: progress,
    taskState: state,
    priorityLevel: '3',
    ...(urged && { isCui: '1' }),
  }
}

/**
 * The log, the assessment and the tests refer to these tasks by id, and the states are spread so
 * that each of the four occurs once.
 */
export const samples = [
  task(1, '杨柳社区冬季用电安全排查', {
    type: 1,
    state: '处理中',
    progress: 45,
    from: -9,
    to: -2,
    urged: true,
    by: 'official',
    leader: 'worker',
    helpers: ['staff21', 'staff23'],
    copied: ['director'],
    score: 20,
    describe: '逐户检查老旧线路、电动车入户充电和取暖设备，发现隐患当场提醒，拍照记录。',
    standard: '排查率100%，隐患整改率不低于90%。',
  }),
  task(2, '走访独居老人', {
    type: 5,
    state: '待处理',
    progress: 0,
    from: -1,
    to: 6,
    by: 'director',
    leader: 'worker',
    describe: '上门了解12位独居老人的身体、取暖和用药情况，需要帮助的登记到社区。',
  }),
  task(3, '跨年夜湖滨公园巡逻', {
    type: 4,
    state: '待考核',
    progress: 100,
    from: -3,
    to: 1,
    by: 'official',
    leader: 'police',
    helpers: ['worker'],
    copied: ['director'],
    score: 30,
    describe: '20时至次日1时，分两组巡查公园入口、码头和停车场，疏导人流。',
  }),
  task(4, '整理小区共享单车停放点', {
    type: 3,
    state: '已完成',
    progress: 100,
    from: -20,
    to: -12,
    by: 'director',
    leader: 'worker',
    score: 5,
    describe: '与运营企业一起重新划线，清走占用消防通道的车辆。',
  }),
]

/**
 * Leaves out leaderUserId, so a sample entry lets its author see the task later but says nothing
 * about who led it.
 */
const entry = (taskId: number, username: string, day: number, logType: string, logInfo: string) => ({
  taskId,
  userId: userOf(username),
  createUserName: who(username).nickname!,
  logTime: daysFrom(day, '10:20:00'),
  logType,
  logInfo,
})

/** An entry of a task's records, whose it is, and who led the task until then. */
export type LogRow = TaskLogEntry & { taskId: number; userId: number; leaderUserId?: WorkTask['leaderUserId'] }

/**
 * Within a task the older entry comes first, as if added in that order. Task 2 has none, so its
 * records show only its publication.
 */
export const sampleLog: LogRow[] = [
  entry(1, 'worker', -6, '进度更新', '1至3号楼已查完，两户私拉电线已整改。'),
  entry(1, 'official', -1, '催办', '已过期限，请抓紧完成剩余楼栋。'),
  entry(3, 'police', -1, '进度更新', '巡逻结束，未发生意外。'),
  entry(4, 'worker', -13, '进度更新', '划线和清理都已完成。'),
  entry(4, 'director', -12, '考核', '完成得很好，居民反映不错。'),
]

/**
 * Repeats the title and score of task 4 and the comment of its last log entry, so a change to one
 * has to be made in the others.
 */
export const sampleAssessment = {
  taskId: 4,
  taskName: '整理小区共享单车停放点',
  taskScore: 5,
  userId: userOf('worker'),
  userName: who('worker').nickname!,
  assessmentScore: 5,
  assessmentComment: '完成得很好，居民反映不错。',
  assessmentSatisfaction: 5,
  assessmentUserName: who('director').nickname!,
}
