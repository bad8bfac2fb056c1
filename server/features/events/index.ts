/*
 * Registers the event feature on the server: a role, menu entries, dictionaries, the event table
 * with its rules, and a few routes. Most event rows mirror a workflow instance: follow, handed to
 * eventWorkflows, finds or creates the row by mainId and copies form, state and open steps into
 * it. Events can also be posted directly, already finished and without an instance, and the list
 * tabs treat those as having nobody to rate them. A finished event can then be rated, which
 * changing checks and notify passes on. Samples come after follow is registered, because they look
 * up the rows it makes.
 */
import type { EventInfo } from '../../../src/api/cityservice/eventinfo'
import { readJson } from '../../../src/utils/readJson'
import { department } from '../../city/departments'
import type { Account } from '../../core/accounts'
import { period } from '../../core/period'
import { refuse } from '../../core/refusal'
import type { Server } from '../../core/server'
import { now } from '../../core/time'
import type { Instance } from '../workflow/definition'
import { holderNow } from '../workflow/handlers'
import { candidateOf } from '../workflow/passing'
import { handles, mains, waitsFor } from '../workflow/store'
import { tellOf } from '../workflow/tell'
import reports from './reports'
import { ratings, sampleEvents } from './samples'
import types from './types'
import { eventWorkflows, near, reads } from './workflows'

/** What a form says of an event, without what only the city can say. */
const reported = ({
  id,
  mainId,
  mainType,
  eventCode,
  taskGroup,
  eventDqnodeNames,
  eventDqblrNames,
  eventSupervise,
  isDemo,
  eventLegacy,
  evaluate,
  evaluateType,
  evaluateExplain,
  evaluateTime,
  nextUserList,
  ...form
}: Partial<EventInfo & { nextUserList: unknown }>) => form

/** Where somebody with a resident on the phone finds what is asked for. */
const searched = [
  ...(['description', 'eventCode', 'typeName', 'fsAddress', 'address'] as const),
  ...(['userName', 'userTel', 'eventDqblrNames'] as const),
]

/**
 * A department that is not found gives an empty name instead of an error. Both ways of making an
 * event, through follow and by direct entry, use this, so their rows name the creator in the same
 * fields.
 */
const creator = (createUserName: string, deptId: number) => ({
  createUserName,
  createDeptName: department(deptId)?.name ?? '',
})

/** Events: each follows the workflow instance that carries it. */
export default (server: Server) => {
  types(server)
  reports(server)
  server.role({ roleId: 35, roleCode: 'ROLE_EVENT', roleName: '事件管理员' })
  const pages = 'views/cityservice/event'
  const publicReport = `${pages}/eventinfo/eventPublic` as const
  const list = `${pages}/eventinfo/index` as const
  // Its events are of another kind, in a feature of their own.
  const here = { except: 'norvik' }
  const report = (code: string) => `views/core/workflow/workflowYwMain/workflowApply?type=create&code=${code}` as const
  server.menu(
    '办事服务',
    [
      ['事件上报', 'event', 'orange', publicReport, 'signedIn'],
      ['我的上报', 'document', 'gold', `${list}?wode=wdqb`, 'signedIn', list],
    ],
    here,
  )
  // Stands in a call of its own because the options argument covers a whole call, and this entry
  // goes without the exception in here.
  server.menu('诉求反映', [['紧急事件', 'fire', 'red', `${pages}/eventurgent/eventurgent-form`, 'signedIn']])
  server.menu(
    '诉求反映',
    [
      ['有事您说', 'message', 'orange', report('event_xxysm'), 'signedIn'],
      ['便民热线', 'phone', 'pink', report('event_bmrx'), 'signedIn'],
      ['代表建议', 'award', 'gold', report('event_renda'), 'signedIn'],
      ['百姓说事', 'message', 'red', report('event_bxsm'), 'signedIn'],
      ['困难诉求', 'company', 'blue', report('event_gslknsq'), 'signedIn'],
      ['政法监督', 'complaint', 'purple', `${pages}/jdjb/index`, 'signedIn'],
      ['监督保障', 'safety', 'teal', `${pages}/jdbz/index`, 'signedIn'],
    ],
    here,
  )
  server.menu(
    '日常工作',
    [
      ['事件录入', 'edit', 'orange', `${pages}/eventinfo/event-form/form?workflowCode=event_mssx&viewMode=false`],
      ['现场接访', 'meeting', 'purple', report('event_xcjf')],
      ['调解上报', 'mediation', 'teal', report('event_sftj')],
      ['调解打卡', 'clock', 'green', `${pages}/eventinfo/eventDailyRecord/eventDailyRecord`],
    ],
    { staff: true, ...here },
  )
  const mediated = `${pages}/eventinfo/event-form/form?workflowCode=event_sftj&viewMode=false` as const
  const isMediator = ({ roles }: Account) => roles.includes('ROLE_MEDIATOR')
  // Separate from the group above because the when condition holds for every entry of its call;
  // put there, it would hide the other staff entries from anyone who is not a mediator.
  server.menu('日常工作', [['调解录入', 'edit', 'teal', mediated]], { staff: true, when: isMediator, ...here })
  server.menu(
    '诉求反映',
    [
      ['群众随手拍', 'camera', 'green', report('event_taskol_qzsb_tongyong'), 'signedIn'],
      ['问题反馈', 'edit', 'blue', report('event_taskol_tongyong'), 'signedIn'],
      ['活动规则', 'document', 'gold', `${pages}/taskol/taskolGuize`],
    ],
    { platformSub: 'taskol' },
  )
  // It asks for the time first, where there are too many.
  server.menu('日常工作', [['事件查询', 'event', 'red', `${list}?modalShow=true&wode=`, 'signedIn']], {
    staff: true,
    platformSub: 'merith',
  })
  server.homeTiles('一键办理', [['事件上报', 'Report', 'event', 'Orange', publicReport, 'signedIn']], undefined, here)
  // Not only their own.
  const all = `${list}?wode=` as const
  server.homeTiles('工作台', [['事件处置', 'Events', 'event', 'Red', all, 'signedIn']], 'ROLE_WORK', here)
  server.dict('sjsbajlx', { 1: '治安案件', 2: '刑事案件', 3: '消防隐患', 4: '其他' })
  server.dict('zdsjqy', { 1: '学校周边', 2: '车站广场', 3: '商圈市场', 4: '居民小区' })
  server.dict('zdzatcwt', { 1: '秩序混乱', 2: '设施缺失', 3: '人员聚集', 4: '其他' })
  // Records keep the value, not the label: a sample event stores 群众申请 in caseSource. A label can
  // be reworded freely, but a changed value no longer matches what is already stored.
  server.dict('event_caseSource', [
    { value: '群众申请', label: '群众申请' },
    { value: '排查发现', label: '排查发现' },
    { value: '人民调解_镇村', label: '镇、村两级调委会' },
    { value: '人民调解_企业', label: '企业调委会' },
    { value: '人民调解_说事点', label: '百姓说事点' },
    { value: '司法调解_法院', label: '法院委派' },
  ])
  server.dict('event_caseConciliation', { 1: '已调解', 2: '未调解' })
  server.dict('event_dbjb', { 1: '市代表', 2: '区代表', 3: '乡镇代表' })
  server.dict('event_taskol_wtly', { 1: '巡查发现', 2: '群众反映', 3: '上级交办' })
  server.dict('event_taskol_jjcd', { 1: '一般', 2: '较急', 3: '紧急' })
  server.dict('event_taskol_zhiye', { 1: '快递员', 2: '外卖骑手', 3: '货车司机', 4: '网络主播', 5: '其他' })
  // Builds one dictionary from a list separated by spaces, so a unit's name must not contain a
  // space. Value and label are the same text; units('fyxt', …) registers jdjb_fyxt_merith with
  // three courts.
  const units = (name: string, all: string) =>
    server.dict(
      `jdjb_${name}_merith`,
      all.split(' ').map((value) => ({ value, label: value })),
    )
  units('gaxt', '澜川市公安局 柳荫派出所 望湖派出所 梅岭派出所 青禾派出所')
  units('fyxt', '澜川市人民法院 湖滨区人民法院 东岭区人民法院')
  units('jcyxt', '澜川市人民检察院 湖滨区人民检察院')
  units('sfxt', '澜川市司法局 柳荫司法所 石桥司法所')

  /** A tab of the list: all, in progress, waiting for this user, finished and to be rated by this user, else finished. */
  function onTab(event: EventInfo, tab: string, user: Account | undefined, query: object) {
    const { mainId, mainType, evaluate, createUserId } = event
    // Tab 2 is decided by the workflow alone and returns early, so neither the event's state nor
    // its rating counts here.
    if (tab === '2') return waitsFor(server, mainId, user, query)
    // What was recorded when all was done has nobody to rate it.
    const finished = evaluate || !mainId || createUserId !== user?.userId ? '4' : '3'
    // Turns the state into the one numbered tab it belongs to. A finished, unrated event with an
    // instance is on tab 3 for its creator and on tab 4 for everybody else; once rated it moves to
    // tab 4 for the creator too. A state without an entry gives undefined and shows up on tab 0
    // only.
    const tabs: Partial<Record<EventInfo['mainType'], string>> = { 办理中: '1', 已办结: finished }
    return tab === '0' || tab === tabs[mainType]
  }

  const events = server.table<EventInfo>('cityservice/eventinfo', {
    // It comes along with a rating.
    fixed: ['mainType'],
    // A report that was saved and never sent is known to nobody else.
    see: (event, user) =>
      event.createUserId === user.userId ||
      (!!event.taskGroup && (reads(server, event, user) || handles(server, event.mainId, user))),
    states: {
      field: 'mainType',
      moves: [
        {
          from: '已办结',
          by: 'owner',
          sets: ['evaluate', 'evaluateExplain'],
          // Only the lowest level yields a text; the others give an empty string. With an
          // explanation the two are joined by a colon, and filter(Boolean) leaves the level alone,
          // without a dangling colon, when there is none.
          tell: ({ evaluateType = '', evaluateExplain }) =>
            evaluateType === ratings[0] ? [evaluateType, evaluateExplain].filter(Boolean).join('：') : '',
        },
      ],
      // Whoever has settled it hears that it did not help.
      notify(event, text) {
        // The message needs both an instance and a holder who may see the event. An event recorded
        // directly has no mainId to lead to an instance, so nobody is told.
        const main = mains(server).find(event.mainId)
        const settler = holderNow(server, main?.bjRyId, (one) => events.sees(event, one))
        if (main && settler) tellOf(server, main.id, settler.userId, '审批信息', `${main.ywTitle}，评价${text}`)
      },
    },
    finds: { description: searched },
    filters: {
      // The value asked for is ignored: wode=wdqb in the menu only brings this filter into play,
      // and what decides is who created the event.
      wode: ({ createUserId }, _, user) => createUserId === user?.userId,
      appsearch: onTab,
      ...period('createdates', 'createdatee', 'createTime'),
      // Compares the whole typeModel, so the value has to be the kind itself, such as 民生事项, not a
      // longer type code below it.
      typeCodes: ({ typeModel }, sector) => typeModel === sector,
    },
    // Without a level the explanation is kept and the event still waits for its rating.
    changing(row, before) {
      // Looks at the row as it was before the change, since the new row already carries the rating
      // being given. This is what makes a rating final.
      if (before.evaluate) throw refuse('您已经评价过了')
      if (!row.evaluate) return
      // Levels count from 1 and the array from 0: 4 gives ratings[3], 非常满意, while 5 finds nothing
      // and is refused. The name and time are set here on the server, and taskGroup moves on to
      // 评价.
      const evaluateType = ratings[Number(row.evaluate) - 1]
      if (!evaluateType) throw refuse('请选择评价等级')
      Object.assign(row, { evaluateType, evaluateTime: now(), taskGroup: '评价' })
    },
  })
  // The last match wins if several rows share an instance. An empty id gives undefined without a
  // search, so events that were recorded directly are not reached this way.
  const byInstance = (id: unknown) => (id ? events.having('mainId', id).at(-1) : undefined)

  // Brings the event row up to date with its instance. It can run again for the same instance,
  // because it reuses the row found by mainId and adds one only when there is none.
  function follow({ main, form, streams }: Instance<EventInfo>, workflowCode: string, phase: string) {
    const row = byInstance(main.id) ?? events.add({ mainId: main.id })
    // Steps without an end time are the open ones. Several can be open at once, hence the
    // comma-separated names below; with none open both fields become empty strings.
    const open = streams.filter(({ jsTime }) => !jsTime)
    // The order matters: the form goes in first, so that the instance's own state, code and
    // creator win over fields of the same name. reported has removed the id, the rating and the
    // city's marks from the form, so an update leaves those on the row untouched.
    Object.assign(row, reported(form), {
      workflowCode,
      // Some reports get their kind with the type that a review gives them.
      typeModel: form.typeModel || form.typeFullCode?.split(',').at(-1),
      mainType: main.ywState,
      eventCode: main.ywMainCode,
      taskGroup: main.ywState === '已办结' ? '反馈' : phase,
      eventDqnodeNames: open.map(({ taskName }) => taskName).join(),
      eventDqblrNames: open.map(({ blRyName }) => blRyName).join(),
      createUserId: main.fqRyId,
      createTime: main.fqTime,
      ...creator(main.fqRyName, main.fqBmId),
    })
  }
  eventWorkflows(server, follow)

  // Has to follow eventWorkflows: the row for a sample instance exists only once follow has run
  // for it, and the assertion on byInstance relies on that.
  sampleEvents(server, (instance) => byInstance(instance)!)

  // Recorded when all was done; what is still to be done begins with its workflow.
  server.post('cityservice/eventinfo', ({ body, user }) => {
    if (!server.can(user, 'DXROLE_WORK')) throw refuse('您没有权限录入事件')
    // The body passes through reported, so a sender cannot choose the id, the mainId, the event
    // code or a rating. State, creator and time are spread after it and therefore win.
    const event = events.add({
      ...reported(body<EventInfo>()),
      mainType: '已办结',
      taskGroup: '反馈',
      createUserId: user.userId,
      createTime: now(),
      ...creator(user.nickname, user.deptId),
    })
    // The code needs the id, which the row has only after it was added. Id 42 gives LR00000042; an
    // id longer than eight digits is kept whole.
    return Object.assign(event, { eventCode: `LR${String(event.id).padStart(8, '0')}` })
  })
  server.get('cityservice/eventinfo/getDeptByUserInfoNew', ({ query: { deptId, userType }, user }) => {
    // A userType from which no role can be read ends in an empty list, as does a user without the
    // permission; neither is an error.
    const { role } = readJson<{ role?: string }>(userType) ?? {}
    return role && server.can(user, 'DXROLE_WORK') ? near(server, role, deptId).map(candidateOf) : []
  })
  server.get('cityservice/eventinfo/getObjByMainId/:id', ({ params, user }) => {
    const event = byInstance(params.id)
    // A missing event and one this user may not see both answer null, so the reply does not tell
    // them apart.
    return event && events.sees(event, user) ? event : null
  })
}
