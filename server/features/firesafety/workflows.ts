/*
 * Defines two workflows on fire safety units and keeps the tables in step with them. handingOver
 * offers a unit to the brigade and notes on the unit itself how far that has come. inspecting
 * leads from a first look to a second and, if need be, to the brigade and back, with one
 * inspection row per flow. In both, changed carries the state of the flow into the table. Who may
 * read a flow is decided by the function reads, which the caller passes in.
 */
import type { FireSafetyUnit } from '../../../src/api/citydata/dxjdrhdwgl'
import type { FireInspection } from '../../../src/api/citydata/dxjdrhxfjg'
import type { ServerFormColumn } from '../../../src/components/server-form/option'
import type { Account } from '../../core/accounts'
import { refuse } from '../../core/refusal'
import type { Server } from '../../core/server'
import type { Table } from '../../core/table'
import { now } from '../../core/time'
import { backTo, workflow, yesOrNo } from '../workflow/definition'
import { holderNow } from '../workflow/handlers'
import { tellOf } from '../workflow/tell'

/**
 * must('移交原因') gives the message 请填写移交原因; fields that are chosen and not typed pass a message of
 * their own.
 */
const must = (label: string, message = `请填写${label}`) => ({
  label,
  required: true,
  rules: [{ required: true, message }],
})
const choices = (...names: string[]) => names.map((name) => ({ label: name, value: name }))
/**
 * The fields stay visible but cannot be edited. Each column needs a prop, as that is the key.
 */
const locked = (columns: ServerFormColumn[]) => columns.map(({ prop }) => ({ key: prop!, disabled: true }))

/** Whether somebody may know what is going on in the unit with this id. */
export type Reads = (unitId: unknown, user: Account) => boolean

/** Hands a unit over to the fire brigade, which may decline. */
export function handingOver(server: Server, units: Table<FireSafetyUnit>, brigade: string, reads: Reads) {
  // Kept apart from the reason, so that the first step can lock what is known of the unit and
  // leave the reason open.
  const column: ServerFormColumn[] = [
    { type: 'input', prop: 'unitMc', label: '单位名称' },
    { type: 'select', prop: 'unitType', label: '单位类型', dicUrl: 'admin/dict/type/jdrh_unit_type' },
    { type: 'addressMapForm', prop: 'addressDw', label: '单位地址' },
    { type: 'input', prop: 'headXm', label: '负责人姓名' },
    { type: 'input', prop: 'tel', label: '联系电话' },
    { component: 'v-avue-files', prop: 'photo', label: '单位图片' },
    { component: 'v-avue-files', prop: 'file', label: '单位附件' },
  ]
  const reason: ServerFormColumn = { type: 'textarea', prop: 'reason', ...must('移交原因') }
  workflow<FireSafetyUnit>(server, {
    code: 'jdrh_transfer_xiaofang',
    name: '消防单位移交',
    needs: 'DXROLE_CITY',
    binds: true,
    form: { column: [...column, reason] },
    readers: (user, { id }) => reads(id, user),
    title: ({ unitMc = '' }) => `${unitMc}移交消防大队`,
    may({ id }, user) {
      if (units.seen(id, user).ywId) throw refuse('该单位已移交')
    },
    steps: {
      transfer: {
        name: '提出移交',
        start: true,
        formConfig: locked(column),
        handleButton: '移交',
        revokeSwitch: true,
        next: ['accept'],
      },
      accept: { name: '消防大队接收', who: () => server.accounts.having(brigade), formMode: '查看', ...yesOrNo },
    },
    // While the flow runs, the unit holds its id, which blocks edits, deletion and a second
    // handover. 同意 keeps that id for good and sets isXfdd to '1'. A refusal gives 未接收 and a
    // withdrawal an empty state, and both clear ywId, so that the check in may lets the unit
    // through again.
    changed({ main, form: { id } }, { kind, result }) {
      const unit = units.find(id)
      if (!unit) return
      if (kind === 'finished' && result === '同意') Object.assign(unit, { isXfdd: '1', ywState: '已移交' })
      // It can be handed over anew.
      else if (kind === 'finished' || kind === 'revoked')
        Object.assign(unit, { ywState: kind === 'revoked' ? '' : '未接收', ywId: null, ywCode: '' })
      else Object.assign(unit, { ywState: '移交中', ywId: main.id, ywCode: main.ywMainCode })
    },
  })
}

/**
 * unitId ties an inspection to its unit: reading rights, counts and the block on deletion rest on
 * it.
 */
export type Inspection = FireInspection & { unitId: number }
/**
 * hazard and mended steer the flow and stay in its form; the inspection row does not get them.
 */
type InspectionForm = Pick<Inspection, 'unitId' | 'unitMc' | 'findDescribe' | 'termTime'> & {
  hazard: string
  mended: string
}

/** How far an inspection has come while a step lasts, and after it. */
const phases: Record<string, [during: string, after: string]> = {
  inspect: ['', '初查结束'],
  review: ['未复查', '复查结束'],
  report: ['已报告', '已报告'],
}

/** Looks for hazards in a unit, and whether they are gone when their time is up. */
export function inspecting(
  server: Server,
  inspections: Table<Inspection>,
  units: Table<FireSafetyUnit>,
  brigade: string,
  reads: Reads,
) {
  // Shows a field just when a hazard was found, so its required rule does not stand in the way of
  // 无隐患.
  const found = { displayField: 'hazard', displayValue: '有隐患' }
  const first: ServerFormColumn[] = [
    {
      type: 'select',
      prop: 'unitId',
      dicUrl: 'citydata/dxjdrhdwgl/list',
      props: { label: 'unitMc', value: 'id' },
      change: '同步联动取值',
      labelTip: 'unitMc',
      ...must('检查单位', '请选择检查单位'),
    },
    { type: 'radio', prop: 'hazard', dicData: choices('无隐患', '有隐患'), ...must('检查结果', '请选择检查结果') },
    { type: 'textarea', prop: 'findDescribe', ...must('发现隐患描述'), ...found },
    { type: 'datetime', prop: 'termTime', ...must('整改到期时间', '请选择整改到期时间'), ...found },
    { component: 'v-avue-files', prop: 'photo', label: '现场照片' },
  ]
  // Hidden during the first look, when there is nothing to judge yet, and open in the second,
  // where the first set is locked.
  const second: ServerFormColumn[] = [
    {
      type: 'radio',
      prop: 'mended',
      dicData: choices('已整改', '未整改'),
      ...must('复查结果', '请选择复查结果'),
    },
    { component: 'v-avue-files', prop: 'mendedPhoto', label: '复查照片' },
  ]
  // Asks who holds the account's work now, so the second look goes to a colleague if the one who
  // began has left.
  const whoBegan = ({ main }: { main: { fqRyId: number } }) => [holderNow(server, main.fqRyId)!]
  // 无隐患 ends the flow after the first step. 有隐患 leads to 复查, where 已整改 ends it and 未整改 brings in
  // the brigade. There termTime alone stays open for editing, so that a new time can be set before
  // the flow goes back to 复查.
  workflow<InspectionForm>(server, {
    code: 'jdrh_fire_supervision',
    name: '消防隐患排查',
    needs: 'DXROLE_CITY',
    form: { column: [...first, ...second] },
    readers: (user, { unitId }) => reads(unitId, user),
    title: ({ unitMc = '' }) => `${unitMc}消防隐患排查`,
    steps: {
      inspect: {
        name: '初查',
        start: true,
        // Times are compared as text, which works because they run from year to second in fixed
        // width. A missing termTime becomes '', which lies before now, so a hazard without a time
        // is refused as well.
        check({ unitId, hazard, termTime = '' }) {
          if (!units.find(unitId)) throw refuse('该单位已被删除，请选择其他单位')
          if (hazard === '有隐患' && termTime <= now()) throw refuse('整改到期时间须晚于现在，请重新选择')
        },
        formConfig: second.map(({ prop }) => ({ key: prop!, display: false })),
        next: [{ to: 'review', when: ({ hazard }) => hazard === '有隐患' }],
      },
      review: {
        name: '复查',
        taskExplain: '请在整改到期后到现场查看，再选择结果。',
        who: whoBegan,
        assigned: true,
        formConfig: locked(first),
        next: [{ to: 'report', when: ({ mended }) => mended === '未整改' }],
      },
      report: {
        name: '消防大队督办',
        taskExplain: '退回复查前，请重新选择整改到期时间。',
        // Looked up when the step is given out, so it reflects who has the role at that moment.
        who: () => server.accounts.having(brigade),
        formConfig: locked([...first, ...second].filter(({ prop }) => prop !== 'termTime')),
        ...backTo('review'),
      },
    },
    // Also the brigade: it has sent back what is mended now.
    tellEnd({ main, streams }, outcome) {
      // A set, since one person may do several steps. If worker inspects, official sends back and
      // worker then finds it mended, the set holds both; worker closed the last step and is taken
      // out, so official alone is told.
      const others = new Set([main.fqRyId, ...streams.map(({ blRyId }) => blRyId)])
      others.delete(streams.at(-1)!.blRyId)
      for (const userId of others) tellOf(server, main.id, userId, '审批信息', `${main.ywTitle}，${outcome}`)
    },
    changed({ main, form, streams }, { kind }) {
      // The row shows where the flow stands now, so everything about steps is taken from the last
      // one.
      const latest = streams.at(-1)!
      const { taskId, taskName, ksTime, jsTime, retreatInfo } = latest
      // Whoever looks again sees among the tasks when it is time; nobody is late from the beginning.
      if (taskId === 'review' && form.termTime! > ksTime) latest.dqTime ??= form.termTime!
      // Holds while the step sent back is still open; once it has an end time, the row no longer
      // shows 被退回.
      const returnState = !jsTime && retreatInfo?.startsWith('退回') ? retreatInfo : ''
      // The first change of a flow adds its row and later ones find it by ywId, so a flow never
      // gets two. The creator is whoever began the flow, not whoever acts now.
      const row =
        inspections.rows.find(({ ywId }) => ywId === main.id) ??
        inspections.add({ ywId: main.id, createUserId: main.fqRyId, createUserName: main.fqRyName })
      const { unitId, unitMc, findDescribe, termTime, hazard } = form
      // The unit's present name wins over the one in the form, which may be outdated. An open 初查
      // gives an empty inspectStatus, which keeps it out of the counts; once done it becomes 初查结束,
      // and an open 复查 gives 未复查. A withdrawal leaves the status as it was, so the counts go by
      // ywState there. createTime is when the flow began, not when a step was handed in.
      Object.assign(row, {
        unitId,
        unitMc: units.find(unitId)?.unitMc ?? unitMc ?? '',
        // What was described by mistake goes.
        ...(hazard === '有隐患' ? { findDescribe, termTime } : { findDescribe: undefined, termTime: undefined }),
        createTime: main.fqTime,
        ywState: returnState ? '被退回' : main.ywState,
        returnState,
        inspectStatus: kind === 'revoked' ? row.inspectStatus : phases[taskId]![jsTime ? 1 : 0],
        blTaskNames: jsTime ? '' : taskName,
      })
    },
  })
}
