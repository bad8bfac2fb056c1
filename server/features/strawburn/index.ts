/*
 * Takes a village's burning plan from step 0 (sent in) over 40 (approved) and 50 (burned and
 * reported) to 100 (filed), or from 0 to 'gone' when the township sends it back. The `moves` say
 * who may take a step, which fields they may set and what is added. `concerned` gives the people
 * and the page for the step a plan is at, and serves both the messages and the handing over when
 * an account closes. The forbidden periods decide whether a plan may be sent in and which day it
 * gets.
 */
import type { StrawburnPlan } from '../../../src/api/cityservice/strawburnywmain'
import type { PageAddress } from '../../../src/config/pageTable'
import { toQuery } from '../../../src/utils/query'
import { department, isWithin } from '../../city/departments'
import type { Account } from '../../core/accounts'
import { refuse } from '../../core/refusal'
import type { MenuEntry } from '../../core/menus'
import type { Server } from '../../core/server'
import { daysFrom, now } from '../../core/time'
import { tell } from '../messages/tell'
import { figures } from './figures'
import { at, type Ledger, ledgers, plans as samples } from './samples'

/** `burnedBy`: who has told what was burned. */
type Plan = StrawburnPlan & { burnedBy?: number }

const base = 'cityservice/strawburnywmain'
const pages = 'views/cityservice/strawburn'
const role = 'ROLE_STRAWBURN'
const auditors = ['official', 'staff25', 'staff31', 'staff34', 'staff35', 'staff37']

/** Stubble burns where and when it harms least: each village plans, is allowed to, burns and tells of it. */
export default (server: Server) => {
  server.role({ roleId: 631, roleCode: role, roleName: '秸秆烧除审核员' }, auditors)
  const menu = (entries: MenuEntry[], when?: (user: Account) => boolean) =>
    server.menu('秸秆烧除', entries, { city: true, when })
  // Shown to members of a department at level 5. Where the department isn't found, the comparison
  // fails and the entries stay away.
  menu(
    [
      ['烧除计划', 'edit', 'orange', `${pages}/jhtb/listPage`, 'signedIn'],
      ['完成情况', 'fire', 'red', `${pages}/sjbq/listPage`, 'signedIn'],
    ],
    ({ deptId }) => department(deptId)?.deptLevel === 5,
  )
  menu(
    [
      ['烧除计划审核', 'waiting', 'blue', `${pages}/jhsh/listPage`, 'signedIn'],
      ['完成情况审核', 'document', 'green', `${pages}/jhgd/listPage`, 'signedIn'],
    ],
    ({ roles }) => roles.includes(role),
  )
  menu([['秸秆残茬处置看板', 'chart', 'purple', `${pages}/bulletin/index`, 'signedIn']])

  const { accounts } = server
  const idsOf = (people: Account[]) => people.map(({ userId }) => userId)
  /** The township decides on the plans of its villages. */
  const townshipOf = ({ deptId }: Plan) =>
    idsOf(accounts.orAdmins(accounts.having(role).filter((user) => isWithin(deptId, user.deptId))))
  /** Each village tells what it has burned; its township does where nobody is left there. */
  function villageOf(plan: Plan) {
    const villagers = accounts.having('ROLE_WORK', Number(plan.deptId))
    return villagers.length ? idsOf(villagers) : townshipOf(plan)
  }
  // Worked out anew at each question, so a change of roles or accounts counts at once for plans
  // already under way.
  const isTownship = (plan: Plan, { userId }: Account) => townshipOf(plan).includes(userId)
  const isVillage = (plan: Plan, { userId }: Account) => villageOf(plan).includes(userId)

  /** Whom a step concerns, and the page on which they go on. */
  function concerned(plan: Plan) {
    const township = townshipOf(plan)
    // The person who did the earlier step keeps the matter while their account is in use; after
    // that it falls to the village.
    const orVillage = (userId: unknown) => (accounts.isInUse(userId) ? [Number(userId)] : villageOf(plan))
    const reporter = orVillage(plan.sbUserId)
    // A plan sent back for the first time passes on its own id, a later one the id it already
    // carries: if plan 7 is sent back and so is its successor, the form gets formerId 7 both
    // times.
    const { planCcNum, planGdwdNum, remarks, formerId = plan.id } = plan
    const steps: Record<string, [users: number[], page: PageAddress]> = {
      0: [township, `${pages}/jhsh/showPage?id=${plan.id}`],
      40: [reporter, `${pages}/sjbq/showPage?id=${plan.id}`],
      50: [township, `${pages}/jhgd/showPage?id=${plan.id}`],
      100: [orVillage(plan.burnedBy ?? plan.sbUserId), `${pages}/bulletin/details?id=${plan.id}`],
      // To be changed and reported anew.
      gone: [reporter, `${pages}/jhtb/tbPage?${toQuery({ planCcNum, planGdwdNum, remarks, formerId })}`],
    }
    // The step must have an entry above. A new step in `moves` without one would give undefined
    // here and make `notify` throw.
    return steps[String(plan.stepCode)]!
  }

  const periods = server.table<{ from: string; to: string }>('cityservice/strawburnprohibitperiod', {
    see: 'city',
    rows: [{ from: daysFrom(30).slice(0, 10), to: daysFrom(45).slice(0, 10) }],
  })
  /** The first day, from tomorrow on, on which burning is not forbidden. */
  function nextFreeDay(days = 1): string {
    // Both ends of a period are forbidden, compared by the first ten characters, which hold the
    // day. With the period from day 30 to day 45, a search that starts at day 30 calls itself
    // until it returns day 46.
    const day = daysFrom(days, '00:00:00')
    const isForbidden = periods.rows.some(({ from, to }) => from <= day.slice(0, 10) && day.slice(0, 10) <= to)
    return isForbidden ? nextFreeDay(days + 1) : day
  }
  // The search starts with tomorrow, so it gives tomorrow back exactly when that day is free.
  const mayBurnTomorrow = () => nextFreeDay() === daysFrom(1, '00:00:00')
  server.city.post('cityservice/strawburnprohibitperiod/checkProhibitPeriod', () => String(mayBurnTomorrow()))

  const villages = server.table<Ledger>('cityservice/strawburnvillageledger', {
    see: 'city',
    rows: ledgers,
  })
  const ledgerOf = (deptId: unknown) => villages.rows.find((ledger) => ledger.deptId === Number(deptId))

  const plans = server.table<Plan>(base, {
    owner: 'sbUserId',
    see: 'city',
    filters: {
      // Takes in the plans of the departments below the given one too, so asking for a township
      // lists its villages.
      deptId: (plan, id) => isWithin(plan.deptId, id),
      // A step lists what waits there for whoever asks.
      stepCode: (plan, step, user) =>
        String(plan.stepCode) === step && user !== undefined && (step === '40' ? isVillage : isTownship)(plan, user),
    },
    adding(plan) {
      // Tests the day after sending in, though the burn day itself is fixed later, on approval.
      if (!mayBurnTomorrow()) throw refuse('明日处于禁烧期，不可以开展计划烧除工作！！')
      if (!ledgerOf(plan.deptId)) throw refuse('当前部门没有台账，请联系管理员录入后再进行填报！')
      // Ids are compared as text, since this one travels through a page address. A plan without a
      // formerId matches no row, so first plans don't block one another.
      const isAgain = ({ formerId }: Plan) => formerId && String(formerId) === String(plan.formerId)
      if (plans.rows.some(isAgain)) throw refuse('该计划已重新上报，请到“烧除计划”中查看')
    },
    states: {
      field: 'stepCode',
      notify(plan, text) {
        // The plan has to carry its new step by now, because `concerned` picks people and page by
        // `stepCode`.
        const [users, page] = concerned(plan)
        for (const userId of users) tell(server, userId, '秸秆烧除', text, page)
      },
      moves: [
        {
          to: 0,
          by: 'city',
          sets: ['planCcNum', 'planGdwdNum', 'planZlNum', 'remarks', 'ledgerId', 'ledgerJson', 'formerId'],
          // Department, name and time come from the account and the clock, not from the form. The
          // number ends in the id padded to four digits: 7 becomes 0007, while 12345 keeps its
          // five.
          adds: ({ id }, { deptId, nickname }) => ({
            ...at(0),
            deptId,
            deptName: department(deptId)?.name,
            sbUserName: nickname,
            sbTime: now(),
            sbYear: now().slice(0, 4),
            ywNumber: `JG${now().slice(0, 10).replaceAll('-', '')}${String(id).padStart(4, '0')}`,
          }),
          tell: ({ deptName, planZlNum }) => `${deptName}上报了${planZlNum}亩的烧除计划，请审核`,
        },
        // The city, which approves the day, has no page in the app.
        {
          from: 0,
          to: 40,
          by: isTownship,
          // Counted from the day of approval: if tomorrow has become forbidden in the meantime,
          // the first free day after it is taken.
          adds: () => ({ ...at(40), burnTime: nextFreeDay() }),
          // Reads the `burnTime` that `adds` sets, so the message has to be made after the fields
          // are added.
          tell: ({ planZlNum, burnTime }) =>
            `您上报的${planZlNum}亩烧除计划已批复，请于${burnTime?.slice(0, 10)}烧除，完成后填报情况`,
        },
        {
          from: 0,
          to: 'gone',
          by: isTownship,
          // The second argument is whoever sends the plan back, so the village gets that person's
          // name and phone to ask for the reason.
          tell: ({ planZlNum }, { nickname, phone }) =>
            `您上报的${planZlNum}亩烧除计划未通过审核，请修改后重新上报。原因请咨询${nickname}（${phone}）`,
        },
        {
          from: 40,
          to: 50,
          by: isVillage,
          sets: ['actualCcNum', 'actualGdwdNum', 'actualZlNum', 'completeExplain', 'completeAttachment'],
          // Remembers who reported, as that may be another villager than the one who planned; the
          // message on filing goes to them.
          adds: (_, { userId }) => ({ ...at(50), burnedBy: userId }),
          tell: ({ deptName, actualZlNum }) => `${deptName}已烧除${actualZlNum}亩，请确认完成情况`,
        },
        {
          from: 50,
          to: 100,
          by: isTownship,
          sets: ['auditExplain', 'auditAttachment'],
          adds: () => at(100),
          tell: ({ actualZlNum }) => `您填报的${actualZlNum}亩烧除完成情况已确认，计划已归档`,
        },
      ],
    },
    rows: samples(),
  })
  // Plans at 100 are left out, as no step follows. For the others the people are those `concerned`
  // names for the present step, and the successors get the page of that same step.
  accounts.whenFollowed(
    () => plans.rows.filter(({ stepCode }) => Number(stepCode) !== 100),
    (plan) => accounts.named(concerned(plan)[0]),
    (plan, next) => {
      const text = `接办：原办理人已注销账号，请办理${plan.deptName}烧除计划的“${plan.stepName}”`
      for (const { userId } of next) tell(server, userId, '秸秆烧除', text, concerned(plan)[1])
    },
  )
  // The name of the call fixes the step it leads to. `stepCode` is spread in last, so a step sent
  // in the body can't replace it.
  const onward = { getXzjCareful: 40, getSjbcCareful: 50, getGdbjCareful: 100 }
  for (const [call, stepCode] of Object.entries(onward))
    server.post(`${base}/${call}`, (asked) => plans.change(asked, { ...asked.body<Plan>(), stepCode }))
  // Gets the tables themselves, so it has to follow their creation, and its figures include later
  // changes.
  figures(server, plans, villages)
}
