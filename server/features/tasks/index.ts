/*
 * Runs work tasks from handing out through progress reports, urging and passing on to the final
 * assessment. The table's `states` say who may make which move and which fields it may set, while
 * `see` decides who can read a task at all. The routes made by `act`, and the assessment route,
 * look the task up, change it through `tasks.change`, and only then write a log row and send
 * messages, so a refused change leaves neither. The log in turn feeds back into visibility:
 * whoever acted on a task or once led it can still read it. Closing an account sets off a check
 * that somebody is left to act.
 */
import type { TaskAssessment, WorkTask } from '../../../src/api/core/dxtask'
import { department } from '../../city/departments'
import type { Account } from '../../core/accounts'
import { period } from '../../core/period'
import { refuse } from '../../core/refusal'
import type { Call } from '../../core/routes'
import type { Server } from '../../core/server'
import { now } from '../../core/time'
import { tell } from '../messages/tell'
import { type LogRow, sampleAssessment, sampleLog, samples } from './samples'

const base = 'core/dxtask'
type Person = Pick<Account, 'userId'>
/**
 * Compares whole entries of a comma-separated list, so user 1 is not found in "12,31". A single id
 * works as a list of one, and null or undefined matches nobody.
 */
const isIn = (ids: unknown, { userId }: Person) =>
  String(ids ?? '')
    .split(',')
    .includes(String(userId))
/** Those of them who are not among the others. */
const except = (ids: unknown, others: string) =>
  String(ids ?? '')
    .split(',')
    .filter((id) => !others.split(',').includes(id))
    .join()
/**
 * Those who follow a task assess it, those who work on it report progress; one user may be both.
 */
const follows = (task: WorkTask, user: Account) => isIn(task.createUserId, user) || isIn(task.copyUserId, user)
const leads = (task: WorkTask, user: Person) => isIn(task.leaderUserId, user)
const works = (task: WorkTask, user: Person) => leads(task, user) || isIn(task.canyurenUserId, user)

/**
 * The states in which it is the workers' turn. 待考核 is left out, because then the followers have to
 * act.
 */
const open = ['待处理', '处理中']
const given = [
  ...(['taskName', 'taskMainType', 'taskTypeCode', 'taskTypeLabel', 'taskDescribe', 'file'] as const),
  ...(['canyurenUserId', 'canyurenUserName', 'copyUserId', 'copyUserName', 'priorityLevel'] as const),
  ...(['taskStartTime', 'taskEndTime', 'taskScore', 'assessmentStandard'] as const),
]
/**
 * The same fields that `leaderFrom` returns. The move that passes a task on lists them, so a field
 * added there belongs here as well.
 */
const leader = ['leaderUserId', 'leaderUserName', 'taskDeptId', 'taskDeptName'] as const

export default (server: Server) => {
  const list = 'views/core/task/list'
  server.menu('日常工作', [['工作任务', 'task', 'orange', list, 'signedIn']], { staff: true })
  server.homeTiles('工作台', [['工作任务', 'Tasks', 'task', 'Orange', list, 'signedIn']], 'ROLE_WORK')

  server.dict('task_type', { 1: '常规任务', 2: '准入事项', 3: '调度中心', 4: '巡逻任务', 5: '入户签到' })

  // Neither table is read directly; `taskmain` hands out the rows of a task its reader may see.
  const hidden = { see: 'nobody' } as const
  const log = server.table<LogRow>('core/dxtasklog', { ...hidden, rows: sampleLog })
  const assessments = server.table<TaskAssessment>('core/dxtaskassessment', { ...hidden, rows: [sampleAssessment] })
  const isStaff = (user: Account) => server.can(user, 'DXROLE_WORK')
  // Takes the name and department from the account, not from the request, and refuses an id that
  // is unknown, is not staff or is no longer in use.
  function leaderFrom(userId: unknown): Partial<WorkTask> {
    const chosen = server.accounts.find(userId)
    if (!chosen || !isStaff(chosen) || !server.accounts.isInUse(userId)) throw refuse('请选择负责人')
    const { userId: leaderUserId, nickname: leaderUserName, deptId: taskDeptId } = chosen
    return { leaderUserId, leaderUserName, taskDeptId, taskDeptName: department(taskDeptId)?.name }
  }

  // Drops empty parts before joining, so that no blank entry gets into a list: joined(5, '') is
  // "5" and joined(5, '7,8') is "5,7,8".
  const joined = (...parts: unknown[]) => parts.filter(Boolean).join()
  const followers = ({ createUserId, copyUserId }: WorkTask) => joined(createUserId, copyUserId)

  const acted = ({ id }: WorkTask, { userId }: Account) =>
    log.having('taskId', id).some((entry) => entry.userId === userId)
  // Finds former leaders, even those who never acted, since an entry names who led before its
  // step. An entry without a leader gives NaN, which equals no user.
  const led = ({ id }: WorkTask, { userId }: Account) =>
    log.having('taskId', id).some(({ leaderUserId }) => Number(leaderUserId) === userId)

  // 待处理的 means that it is the user's turn: workers see a task there while it is open, followers
  // once it awaits assessment.
  const tabs: Record<string, (task: WorkTask, user: Account) => boolean> = {
    我发起的: ({ createUserId }, { userId }) => createUserId === userId,
    待处理的: (task, user) =>
      (open.includes(task.taskState) && works(task, user)) || (task.taskState === '待考核' && follows(task, user)),
    已处理的: acted,
    抄送我的: ({ copyUserId }, user) => isIn(copyUserId, user),
  }

  const tasks = server.table<WorkTask>(base, {
    // Who handed it on still reads it, and so does whoever it was taken from.
    see: (task, user) => follows(task, user) || works(task, user) || acted(task, user) || led(task, user),
    like: ['taskName'],
    // The times are compared as text, which gives the right order while both have the same
    // year-first format; if either is missing, the check is skipped. Somebody both working on the
    // task and copied in gets only the first of the two messages.
    adding(task, { user }) {
      const { taskStartTime: start, taskEndTime: end } = task
      if (start && end && end < start) throw refuse('结束时间不能早于开始时间')
      tellAll(workers(task), task, user, '请办理')
      tellAll(except(task.copyUserId, workers(task)), task, user, '抄送给您')
    },
    filters: {
      // A tab without a rule, such as 全部, filters nothing out, so `see` alone decides what appears
      // there.
      searchTaskState: (task, tab, user) => !!user && (tabs[tab]?.(task, user) ?? true),
      ...period('startTime', 'endTime', 'createTime'),
    },
    states: {
      field: 'taskState',
      moves: [
        {
          to: '待处理',
          by: (_, user) => isStaff(user),
          sets: [...given, 'leaderUserId'],
          // Spread last, so the checked account's details replace whatever leader the request
          // named.
          adds: ({ leaderUserId }) => ({ taskProgress: 0, ...leaderFrom(leaderUserId) }),
        },
        { from: open, to: ['处理中', '待考核'], by: works, sets: ['taskProgress'] },
        { from: '待考核', to: ['处理中', '待考核'], by: follows, sets: ['taskProgress'] },
        { from: '待考核', to: '已完成', by: follows },
        { from: open, by: (task, user) => leads(task, user) || follows(task, user), sets: [...leader, 'isCui'] },
      ],
    },
    rows: samples,
  })

  // Those who follow a task choose another leader; where nobody is left to do so, or to assess it, an administrator is.
  server.accounts.whenClosed(
    (user) => tasks.rows.filter((task) => task.taskState !== '已完成' && (follows(task, user) || leads(task, user))),
    (task, user) => {
      // True when no follower has an account in use. An administrator is then copied in, which
      // makes them a follower with the right to assess or pass on.
      const isLeft = !followers(task).split(',').some(server.accounts.isInUse)
      const [next] = isLeft ? server.accounts.orAdmins([]) : []
      if (next) {
        task.copyUserId = joined(task.copyUserId, next.userId)
        task.copyUserName = joined(task.copyUserName, next.nickname)
      }
      // Reads the followers again, so an administrator just added is among those told. An open
      // task without its leader needs a new one; a task awaiting assessment needs a message only
      // if all its followers were gone.
      const isOpen = open.includes(task.taskState)
      if (isOpen && leads(task, user))
        tellAll(followers(task), task, user, `负责人${user.nickname}的账号已停用，请转办`)
      else if (isLeft && !isOpen) tellAll(followers(task), task, user, '请考核')
    },
  )

  // Each step leaves a line in the task's records, so none is taken by a plain change.
  server.put(base, () => {
    throw refuse('请通过任务操作进行修改')
  })

  // Records come newest first. Since the sort is stable, reversing beforehand also turns round
  // entries with the same logTime. The publication has no row in the log, so it is made from the
  // task and put last.
  server.get(`${base}/taskmain/:id`, ({ params, user }) => {
    const task = tasks.seen(params.id, user)
    const createUserName = server.accounts.find(task.createUserId)?.nickname ?? ''
    return {
      task,
      taskAssessment: assessments.rows.find(({ taskId }) => taskId === task.id) ?? null,
      taskLogList: [
        ...log
          .having('taskId', task.id)
          .toReversed()
          .toSorted((one, other) => other.logTime.localeCompare(one.logTime)),
        { createUserName, logTime: task.createTime, logType: '发布任务', logInfo: '' },
      ],
    }
  })

  // `adding` above uses this constant, which works because it runs only when a task is added,
  // after this line has been reached.
  const workers = ({ leaderUserId, canyurenUserId }: WorkTask) => joined(leaderUserId, canyurenUserId)
  const whoseTurn = (task: WorkTask) => (task.taskState === '待考核' ? followers(task) : workers(task))

  /** Tells them, but not whoever has just acted. */
  function tellAll(whom: string, task: WorkTask, { userId }: Account, news: string) {
    const opens = { msgType: '任务管理', businessId: String(task.id) }
    // When an account closes, it is passed in as the one who acted, so it gets no message either.
    for (const reader of server.accounts.named(whom))
      if (reader.userId !== userId) tell(server, reader.userId, '工作任务', `${task.taskName}：${news}`, opens)
  }

  // Callers pass the task as it was before the change, so that leaderUserId is whoever led until
  // then; `led` depends on this.
  function record({ user }: Call, { id: taskId, leaderUserId }: WorkTask, logType: string, logInfo: string) {
    const { userId, nickname: createUserName } = user
    log.add({ taskId, userId, leaderUserId, createUserName, logTime: now(), logType, logInfo })
  }

  // Registers one action as a PUT route. `change` turns the body into the fields to set, and may
  // itself refuse; the table's moves then decide whether this user may set them in the task's
  // present state.
  function act(path: string, name: string, change: (body: Partial<WorkTask>) => Partial<WorkTask>) {
    server.put(`${base}/${path}`, (call) => {
      const body = call.body<WorkTask>()
      if (!body.keyWord?.trim()) throw refuse('请填写备注')
      // A copy, so that the old leader, progress and state can still be compared even if the row
      // is changed in place.
      const before = { ...tasks.seen(body.id, call.user) }
      // Having acted or led before is enough to see a task but not to act on it, so former leaders
      // are told who has it now.
      if (!works(before, call.user) && !follows(before, call.user)) throw refuse(`任务已转给${before.leaderUserName}`)
      const task = tasks.change(call, { id: body.id, ...change(body) })
      // Keeps only what differs: going from 45 to 100 under the same leader gives "45% → 100%",
      // and a report of the same progress gives nothing.
      const changes = [
        [before.leaderUserName, task.leaderUserName],
        [`${before.taskProgress}%`, `${task.taskProgress}%`],
      ].flatMap(([from, to]) => (from === to ? [] : `${from} → ${to}`))
      record(call, before, [name, ...changes].join(' '), body.keyWord)
      const isReport = path === 'jindu' && task.taskState !== '待考核'
      // A follower who reports less than 100 on a task awaiting assessment hands it back to its
      // workers.
      const isReturned = isReport && before.taskState === '待考核'
      const due = task.taskState === '待考核' ? '请考核' : isReturned ? '需要继续办理' : name
      const news = `${due}，${body.keyWord}`
      // That it goes on is no news; without progress, a report has something to say, such as a wish for more time.
      const isOnlyProgress = isReport && !isReturned
      // Also whoever else was asked to assess it.
      const asked = before.taskState === '待考核' ? followers(task) : ''
      if (!isOnlyProgress) tellAll(joined(whoseTurn(task), asked), task, call.user, news)
      else if (!changes.length) tellAll(followers(task), task, call.user, news)
      // Others may have brought to its end what its leader answers for.
      if (due === '请考核' && before.taskState !== '待考核')
        tellAll(except(workers(task), followers(task)), task, call.user, `已提交考核，${body.keyWord}`)
      if (task.leaderUserId === before.leaderUserId) return
      // The new leader is among the workers and has been told above; this is for the previous
      // leader and the initiator.
      const others = except(joined(before.leaderUserId, task.createUserId), workers(task))
      tellAll(others, task, call.user, `已转给${task.leaderUserName}`)
    })
  }

  // The figure alone decides the state: 100 submits the task for assessment, anything lower keeps
  // or puts it back in 处理中. Missing or fractional progress fails the integer check.
  act('jindu', '进度更新', ({ taskProgress }) => {
    const progress = Number(taskProgress)
    if (!Number.isInteger(progress) || progress < 0 || progress > 100) throw refuse('进度应为0到100')
    return { taskProgress: progress, taskState: progress === 100 ? '待考核' : '处理中' }
  })
  // Sets neither state nor progress, so it comes under the move without `to`, which the leader and
  // followers may make but other participants may not.
  act('cuiban', '催办', () => ({ isCui: '1' }))
  // Something is still to be done.
  act('chongqi', '重启', () => ({ taskState: '处理中', taskProgress: 95 }))
  act('zhuanban', '转办', ({ leaderUserId }) => leaderFrom(leaderUserId))

  server.put(`${base}/kaohe`, (call) => {
    const { task, taskAssessment } = call.body<{ task: WorkTask; taskAssessment: TaskAssessment }>()
    const before = tasks.seen(task?.id, call.user)
    const { assessmentScore, assessmentComment = '', assessmentSatisfaction } = taskAssessment ?? {}
    // A task with no score, or a score of 0, is assessed out of 1000.
    const most = Number(before.taskScore) || 1000
    if (!assessmentComment.trim()) throw refuse('请填写评价')
    // Written as a negation so that a missing score is refused too: Number(undefined) is NaN, and
    // both comparisons with it are false.
    if (!(Number(assessmentScore) >= 0 && Number(assessmentScore) <= most)) throw refuse(`评分应为0到${most}`)

    // Comes before the assessment is added, because the table may refuse the move, and no
    // assessment should then remain.
    const { id, taskName, taskScore, leaderUserId, leaderUserName } = tasks.change(call, {
      id: before.id,
      taskState: '已完成',
    })
    assessments.add({
      taskId: id,
      taskName,
      taskScore,
      userId: leaderUserId,
      userName: leaderUserName,
      assessmentScore: Number(assessmentScore),
      assessmentComment,
      assessmentSatisfaction,
      assessmentUserName: call.user.nickname,
    })
    record(call, before, '考核', assessmentComment)
    tellAll(
      joined(workers(before), followers(before)),
      before,
      call.user,
      `考核${assessmentScore}分，${assessmentComment}`,
    )
  })
}
