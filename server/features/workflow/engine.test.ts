// @vitest-environment node
import { beforeEach, expect, it } from 'vitest'
import { readJson } from '../../../src/utils/readJson'
import { buildServer, type Server } from '../../core/server'
import { hoursFrom } from '../../core/time'
import { backTo, type Change, idOf, type Step, type Workflow, workflow, workflowOf } from './definition'
import { nextSteps, openOf, passOn, restart, revoke, sendBack, takeOver } from './passing'
import { read } from './reading'
import { begin, save } from './saving'
import { copies, type KeptMain, mains, streamsOf } from './store'

let server: Server
let changes: Change[]
const account = (name: string) => server.accounts.byName(name)!
const resident = 'resident'
const worker = 'worker'
const director = 'director'

// Each test gets a server and a list of changes of its own; exact counts of copies and changes,
// and accounts closed on the way, would otherwise carry over into the next test.
beforeEach(() => {
  ;({ server } = buildServer([]))
  changes = []
})

/**
 * Registers a workflow from the little that a test has to say. A step is named after its id and
 * open to all accounts unless its own fields, spread last, say otherwise. Reported changes collect
 * in `changes`, unless `more` brings a `changed` of its own.
 */
function define(
  steps: Record<string, Partial<Step<Record<string, unknown>>>>,
  more: Partial<Workflow<Record<string, unknown>>> = {},
) {
  const named = Object.entries(steps).map(([id, step]) => [id, { name: id, who: () => server.accounts.all, ...step }])
  const changed = (_: unknown, change: Change) => changes.push(change)
  workflow(server, { code: 'trial', name: '试办', steps: Object.fromEntries(named), changed, ...more })
}

/** Passes the step that somebody holds to one or several people, the same ones for each step that follows. */
function pass(ywId: number, by: string, to: string[], rest = {}) {
  const { id } = held(ywId, by)
  const selectUserList = to.map((name) => String(account(name).userId))
  const info = { selectUserList, UserList: [], moreTimeLimit: [], dqTime: '' }
  // Every step of the workflow gets an entry, so a test needn't say which one follows. What comes
  // back are the ids of the steps that were really opened, one for each handler.
  const nextInfo = Object.keys(workflowOf(server, { code: 'trial' }).steps).map((taskId) => ({
    ...info,
    task: { taskId, taskName: '' },
  }))
  return passOn(server, account(by), { id, nextInfo, ...rest }).map(({ taskId }) => taskId)
}
/**
 * The first step still open in this person's hands. Look it up again after each pass or return,
 * since a newly opened step has its own id. If there is none the result is undefined despite the
 * type, and the test fails on reading `id`.
 */
const held = (ywId: number, by: string) =>
  streamsOf(server, ywId).find(({ jsTime, blRyId }) => !jsTime && blRyId === account(by).userId)!
const open = (ywId: number) =>
  streamsOf(server, ywId)
    .filter(({ jsTime }) => !jsTime)
    .map(({ taskId, blRyName }) => `${taskId} ${blRyName}`)
/** Who adds a file is known from the session. */
const others = { upRyId: 1, upRyName: '别人', upTime: '2027-01-01 09:00:00' }
/**
 * Puts a one-byte file on the server, so that the URL names something it has.
 */
const stored = (name: string) => server.files.add(name, new Uint8Array([1])).url
const start = (form = {}) => begin(server, workflowOf(server, { code: 'trial' }), account(resident), form).main

it('leads only where the buttons of a step lead for this user', () => {
  const buttonConfig = [
    { buttonName: '转办', buttonType: '传递', taskId: 'c' },
    { buttonName: '归档', buttonType: '传递', taskId: 'd', roles: [1] },
  ]
  define({
    a: { start: true, revokeSwitch: false, next: ['b'], buttonConfig },
    b: { next: ['c'] },
    c: { next: ['d'] },
    d: {},
  })
  const { id } = start()
  // Three different refusals: x doesn't exist, b follows a but no button names it as an aim, and
  // the button to d is limited to a role that this user lacks. None of them may close the step, as
  // the same one is passed on to c below.
  for (const nextTaskId of ['x', 'b', 'd'])
    expect(() => pass(id, resident, [worker], { nextTaskId })).toThrow('不能提交到该环节')
  expect(() => revoke(server, account(resident), held(id, resident).id, '')).toThrow('该环节不能撤销')
  expect(() => passOn(server, account(worker), { id: held(id, resident).id })).toThrow('该环节不由您办理')
  expect(pass(id, resident, [worker], { nextTaskId: 'c', pzText: '请先通知物业' })).toEqual(['c'])
  expect(held(id, worker).retreatInfo).toMatch(/：请先通知物业$/)
})

it('takes from a step only what its form lets one fill in there', () => {
  define({
    apply: { start: true, formConfig: [{ key: 'income', display: false }], next: ['check'] },
    check: { formConfig: [{ key: 'amount', disabled: true }], next: ['pay'] },
    pay: { formMode: '查看' },
  })
  // The starting form holds an income of 1, yet the field is hidden at apply, so the first result
  // below must lack it altogether.
  const { id, wfId } = start({ amount: 500, income: 1 })
  const fill = (by: string, form: object) => {
    save(server, account(by), { wfId, streamId: held(id, by).id, formData: JSON.stringify(form) })
    return readJson(mains(server).find(id)!.formData)
  }
  expect(fill(resident, { amount: 600, income: 2 })).toEqual({ amount: 600 })
  pass(id, resident, [worker])
  // The disabled amount stays at 600 though 9000 was sent, while income, hidden only at the step
  // before, is now taken. The last step is for viewing, so there neither value may change.
  expect(fill(worker, { amount: 9000, income: 3 })).toEqual({ amount: 600, income: 3 })
  pass(id, worker, [director])
  expect(fill(director, { amount: 9000, income: 4 })).toEqual({ amount: 600, income: 3 })
})

it('keeps what several people fill in at the same time', () => {
  const attachFileConfig = [{ fjName: '照片' }]
  define({ a: { start: true, next: ['b'] }, b: { taskType: '会签', attachFileConfig } }, { notes: ['note'] })
  const people = [{ id: 1 }, { id: 2 }]
  const { id, wfId } = start({ place: '荷塘', note: '', hotel: { name: null }, people })
  pass(id, resident, [worker, director])
  // Plays a browser page that one person keeps open: it reads once, then each call changes its own
  // form, adds a file and saves.
  const page = (name: string) => {
    // The round trip through JSON cuts the page off from the server's records; without it the page
    // could see what the other one saves and the test would prove nothing.
    const { ywMain, ywAttachfiles } = JSON.parse(JSON.stringify(read(server, account(name), id)))
    const work = { main: ywMain as KeptMain, form: readJson<object>(ywMain.formData)!, files: ywAttachfiles }
    return (form: object, file: string) => {
      Object.assign(work.form, form)
      work.files = [...work.files, { groupName: '照片', fileName: file, fileUrl: stored(file), ...others }]
      const ywAttachfiles = work.files
      const body = { ...work.main, formData: JSON.stringify(work.form), wfId, ywAttachfiles }
      const reply = save(server, account(name), { ...body, streamId: held(id, name).id })
      // Only the record and the files are taken from the reply. The form stays the page's own, so
      // later saves still lack what the other person has filled in, and that must not erase it.
      Object.assign(work, { main: reply.ywMain as KeptMain, files: reply.ywAttachfiles })
    }
  }
  const [one, other] = [page(worker), page(director)]
  const [front, rear] = [{ url: '/front.jpg' }, { url: '/rear.jpg' }]
  // Removes person 1 and names the hotel. The other page still holds the empty hotel and person 1
  // when it saves next, and neither may undo this.
  one({ height: 3, hotel: { name: '湖畔' }, people: [{ id: 2 }], photo: [front] }, '1.jpg')
  other({ width: 4, people: [{ id: 1 }, { id: 2, isHome: true }], photo: [rear] }, '2.jpg')
  one({ height: 5, note: '东侧' }, '3.jpg')
  other({ note: '西侧已看' }, '4.jpg')
  one({ note: '东侧已看' }, '5.jpg')
  const { ywMain, ywAttachfiles } = read(server, account(resident), id)
  const kept = {
    place: '荷塘',
    hotel: { name: '湖畔' },
    people: [{ id: 2, isHome: true }],
    photo: [front, rear],
  }
  // Changes are merged by what each page altered. Person 1 stays removed while person 2 gets the
  // other page's mark, and both photos are kept. For `note`, listed in `notes`, each writer has
  // one line: the second text of the first writer replaces the first one in its place instead of
  // adding a third line.
  expect(readJson(ywMain.formData)).toEqual({ ...kept, height: 5, width: 4, note: '东侧已看\n西侧已看' })
  expect(ywAttachfiles.map(({ fileName, upRyName }) => [fileName, upRyName])).toEqual([
    ['1.jpg', '陈建国'],
    ['2.jpg', '刘淑芬'],
    ['3.jpg', '陈建国'],
    ['4.jpg', '刘淑芬'],
    ['5.jpg', '陈建国'],
  ])
})

it('opens the step at which branches meet once, and ends them all when one is sent back', () => {
  const back = { backSwitch: true, backList: ['a'] }
  define({
    a: { start: true, next: ['left', 'right'] },
    left: { assigned: true, who: () => [account(worker)], next: ['meet'], ...back },
    right: { assigned: true, who: () => [account(director)], next: ['meet'] },
    meet: {},
  })
  const { id } = start()
  const first = held(id, resident)
  // Nobody is chosen here, because `assigned` steps find their handler through `who`.
  pass(id, resident, [])
  sendBack(server, account(worker), { streamId: held(id, worker).id, backId: first.id, backText: '缺材料' })
  // The return must also end the right branch, which came from the same step a. It is marked with
  // the name of the one who sent back, and its `cyTime` stays null.
  expect(open(id)).toEqual(['a 林晓雯'])
  expect(streamsOf(server, id).find(({ taskId }) => taskId === 'right')).toMatchObject({
    endedBy: '陈建国',
    cyTime: null,
  })

  pass(id, resident, [])
  // Nothing opens yet, since right is still open and also leads to meet. Only the director's pass,
  // the last of the two, opens it.
  expect(pass(id, worker, [worker])).toEqual([])
  expect(open(id)).toEqual(['right 刘淑芬'])
  expect(pass(id, director, [worker])).toEqual(['meet'])
  pass(id, worker, [])
  // Seven changes for seven actions. A branch that waits for the other still counts as passed, not
  // finished.
  expect(changes.map(({ kind }) => kind).join()).toBe('started,passed,returned,passed,passed,passed,finished')
})

it('goes on as was decided, which has to be said', () => {
  const handleResultType = [
    { label: '同意', value: '1' },
    { label: '不同意', value: '0' },
  ]
  const next = [{ to: 'b', when: (_: object, result?: string) => result === '同意' }]
  define({ a: { start: true, handleResult: true, handleResultType, next }, b: {} })
  const [{ id }, { id: other }] = [start(), start()]
  expect(() => pass(id, resident, [worker])).toThrow('请选择办理结果')
  expect(nextSteps(server, account(resident), held(id, resident).id, '', 1)).toHaveLength(1)
  // The result comes as the number 1 although the configured value is the text '1'; both have to
  // count as the same decision.
  expect(pass(id, resident, [worker], { handleResult: 1 })).toEqual(['b'])
  // No way on fits a refusal, so nothing opens and the instance is finished, with the label of the
  // decision put before the opinion.
  expect(pass(other, resident, [], { handleResult: '0', pzText: '超出范围' })).toEqual([])
  expect(streamsOf(server, other)[0]!.taskPz).toBe('【不同意】超出范围')
  expect(changes.at(-1)).toMatchObject({ kind: 'finished', result: '不同意' })
})

it('gives an instance back to its finisher alone, and a copy to each reader once it is sent', () => {
  // Names newcomer twice as long as the form has no `more`, which shows below that one reader gets
  // one copy.
  const readers = ({ form }: { form: { more?: string } }) =>
    [form.more ?? 'newcomer', 'newcomer'].map((name) => account(name))
  const more = { restartSwitch: true, copies: readers, limit: { due: 24 } }
  define({ a: { start: true, next: ['b'] }, b: { hours: [24] } }, more)
  const { id } = start()
  const sees = (name: string) => () => read(server, account(name), id)
  // The instance is only saved so far, so neither the later reader nor the later handler may learn
  // of it.
  for (const name of ['newcomer', worker]) expect(sees(name)).toThrow('该事项不存在')
  pass(id, resident, [worker])
  expect(copies(server).rows).toMatchObject([{ ywId: id, jsRyId: account('newcomer').userId, cyTime: null }])
  for (const name of ['newcomer', worker]) expect(sees(name)).not.toThrow()
  for (const name of ['neighbour', 'lawyer']) expect(sees(name)).toThrow('该事项不存在')

  const again = (name: string) => restart(server, account(name), id, '银行退回')
  // Refused because the instance is still running; the same person succeeds once it is finished.
  // The starter is refused even then, not being the one who finished it.
  expect(() => again(worker)).toThrow('该事项不能重启')
  save(server, account(worker), { streamId: held(id, worker).id, formData: JSON.stringify({ more: 'neighbour' }) })
  // A mere save sends no copy, though the form now names another reader. That copy follows with
  // the pass, and finishing a second time adds no more, hence two at the end.
  expect(copies(server).rows).toHaveLength(1)
  pass(id, worker, [])
  expect(() => again(resident)).toThrow('该事项不能重启')
  // Moves the deadline a day into the past, so that the check after the restart can only hold if
  // the limit of 24 hours was counted anew.
  mains(server).find(id)!.ywDqTime = hoursFrom(-24)
  again(worker)
  expect(mains(server).find(id)!.ywDqTime! > hoursFrom(23)).toBe(true)
  expect(open(id)).toEqual(['b 陈建国'])
  expect(held(id, worker)).toMatchObject({ retreatInfo: '重启：银行退回', dqTime: expect.any(String) })
  pass(id, worker, [])
  expect(read(server, account(resident), id).ywMain).toMatchObject({
    ywState: '已办结',
    bjRyId: account(worker).userId,
  })
  expect(copies(server).rows).toHaveLength(2)
})

it('hands nothing to somebody who has left, and allows only the times that were offered', () => {
  const back = { backSwitch: true, backList: ['a'] }
  const next = [
    { to: 'c', when: ({ large }: { large?: unknown }) => large },
    { to: 'b', otherwise: true as const },
  ]
  define({ a: { start: true, next }, b: { hours: [48, 24], ...back }, c: {} })
  const { id } = start()
  const first = held(id, resident)
  account(worker).lockFlag = '9'
  // The chosen handler's account is closed by now, so the choice has to be refused, leaving the
  // step open for another try.
  expect(() => pass(id, resident, [worker])).toThrow('【b】环节的办理人员有变化，请重新选择')
  pass(id, resident, [director])
  const { dqTime } = held(id, director)
  // No time was chosen, and of the limits 48 and 24 the shorter one applies. The bounds leave an
  // hour below, and the upper one is worked out later than the limit itself, so it can't fall
  // short.
  expect(dqTime! > hoursFrom(23) && dqTime! <= hoursFrom(24)).toBe(true)
  // A function, because the director holds a new step after the second pass, while `first` remains
  // the step to go back to.
  const body = () => ({ streamId: held(id, director).id, backId: first.id, backText: '缺材料' })
  sendBack(server, account(director), body())
  // Who knows it already comes first.
  const [again] = nextSteps(server, account(resident), held(id, resident).id)
  expect(again!.UserList[0]!.userName).toBe('刘淑芬')
  pass(id, resident, [director])
  account(resident).lockFlag = '9'
  expect(() => sendBack(server, account(director), body())).toThrow('林晓雯的账号已停用')
})

it('gives the steps of those who leave to others, at last to an administrator, and ends what nobody will send', () => {
  const who = () => [account(worker), account(director)]
  define({ a: { start: true, next: ['b'] }, b: { who, next: ['c'] }, c: { who: () => [account(resident)] } })
  const [{ id }, draft] = [start(), start()]
  pass(id, resident, [worker])
  // Closing an account now first asks for that user's open steps and then hands them over; without
  // this hook `leave` would leave them where they are.
  server.accounts.whenClosed(
    (user) => openOf(server, user),
    (stream) => takeOver(server, stream),
  )
  const leave = (name: string) => server.accounts.close(account(name))
  leave(worker)
  // The step moves to the other one named by `who`. When that one leaves too, nobody named is left
  // and an administrator gets it.
  expect(open(id)).toEqual(['b 刘淑芬'])
  leave(director)
  expect(open(id)).toEqual(['b 方正平'])
  leave(resident)
  expect(open(id)).toEqual(['b 方正平'])
  // The draft was never sent, so it ends with its applicant. The instance under way goes on, and
  // the administrator can take c as well, whose only handler has left.
  expect(draft.ywState).toBe('已撤销')
  expect(pass(id, 'admin', ['admin'])).toEqual(['c'])

  const told = ({ note }: Record<string, unknown>) => note as string
  const steps = { a: { start: true as const, next: ['b'] }, b: { ...backTo('a'), next: ['c'] }, c: backTo('b') }
  define(steps, { binds: true, readers: () => true, told })
  const begun = (form = {}) => begin(server, workflowOf(server, { code: 'trial' }), account('staff21'), form).main.id
  const [accepted, passed, complaint] = [begun(), begun(), begun({ note: '邓志强收了材料不办' })]
  const offered = (id: number) => nextSteps(server, account('staff21'), held(id, 'staff21').id)[0]!.UserList
  // The complaint's note names staff22, so exactly one person fewer may be offered for it than for
  // an instance without a note.
  expect(offered(accepted).length - offered(complaint).length).toBe(1)
  const { id: backId } = held(passed, 'staff21')
  expect(() => passOn(server, account('staff21'), { id: backId })).toThrow('请选择【b】环节的办理人员')
  pass(passed, 'staff21', ['admin'])
  // Here even the starting step goes to a colleague instead of being revoked as the draft was. The
  // complaint must pass over the one it names, who may not read it either, though `readers` lets
  // everybody in.
  leave('staff21')
  expect(open(accepted)).toEqual(['a 邓志强'])
  expect(open(complaint)).toEqual(['a 吴国栋'])
  expect(() => read(server, account('staff22'), complaint)).toThrow('该事项不存在')
  // Both returns aim at steps whose handlers have left by then. Instead of being refused, they
  // reach a colleague at the same step.
  sendBack(server, account('admin'), { streamId: held(passed, 'admin').id, backId })
  expect(open(passed)).toEqual(['a 邓志强'])
  pass(passed, 'staff22', ['staff23'])
  const { id: handled } = held(passed, 'staff23')
  pass(passed, 'staff23', ['admin'])
  leave('staff23')
  sendBack(server, account('admin'), { streamId: held(passed, 'admin').id, backId: handled })
  expect(open(passed)).toEqual(['b 赵明远'])

  // What somebody has asked for himself doesn't come to him, though he sits nearest.
  define({ a: { start: true, next: ['b'] }, b: { taskType: '会签' } }, { byOthers: true })
  const { id: own } = begin(server, workflowOf(server, { code: 'trial' }), account('staff33'), {}).main
  pass(own, 'staff33', ['staff32'])
  leave('staff32')
  expect(open(own)).toEqual(['b 欧阳慧'])
})

it('begins with files that it has, and keeps each once', () => {
  define({ a: { start: true, attachFileConfig: [{ fjName: '照片' }] } })
  const body = { formData: '{"note":"路灯"}', wfId: idOf('trial'), taskId: 'a' }
  const photo = { groupName: '照片', fileUrl: stored('1.jpg'), ...others }
  const { ywStream, ywAttachfiles } = save(server, account(resident), { ...body, ywAttachfiles: [photo] })
  // The files go back as the first reply gave them, so they must be recognised as known and not
  // added a second time.
  const again = save(server, account(resident), { ...body, streamId: ywStream.id, ywAttachfiles })
  expect(again.ywAttachfiles).toMatchObject([{ fileUrl: photo.fileUrl }])
  // Changed only after the comparison above, which still needs the old URL. The same path on
  // another host must not pass for a stored file.
  photo.fileUrl = `https://elsewhere.example${photo.fileUrl}`
  expect(() => save(server, account(resident), { ...body, ywAttachfiles: [photo] })).toThrow('文件不存在')
})
