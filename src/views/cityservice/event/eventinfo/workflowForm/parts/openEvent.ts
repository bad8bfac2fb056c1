import dayjs from 'dayjs'
import type { SubFormProps } from '@/components/workflow/subForm'
import { get } from '@/config'
import { useUserStore } from '@/store/user'
import { readJson } from '@/utils/readJson'
import { timeText } from '@/utils/time'
import type { EventForm, EventKind } from './kind'
import { extraFields, knownTypes } from './kinds'

const read = (text?: string) => readJson<EventForm>(text) ?? {}

/** Whoever reports need not say who they are, nor where they live; nor can they, where that didn't load. */
async function ownData(): Promise<EventForm> {
  const user = useUserStore()
  const member = await user.loadMember()
  return {
    userName: user.userInfo?.nickname ?? '',
    userTel: user.userInfo?.phone ?? '',
    userIdcard: member?.idcard ?? '',
    areaId: member ? member.deptId : (user.userInfo?.deptId ?? ''),
  }
}

function newEvent(workflow: string, root: string, starts: boolean, { start }: EventKind, given: EventForm): EventForm {
  const { sjwtly, sjsbtj } = get('platformSystem')
  return {
    eventUrgent: 0,
    source: sjwtly,
    channel: sjsbtj,
    typeModel: root,
    typeCode: '',
    typeName: '',
    typeFullCode: '',
    areaId: '',
    areaName: '',
    description: '',
    ...given,
    ...start,
    ...(workflow === 'event_xcjf' && { firstVisit: 0, lawRelated: 0, revisit: 0, gangsAndEvils: 0, visitors: 0 }),
    ...(starts && knownTypes[workflow]),
  }
}

/** The event as a form begins that was `opened` then: what was stored, or a new one with all that is known already. */
export async function openEvent(page: SubFormProps, kind: EventKind, root: string, opened: number): Promise<EventForm> {
  const { formData, ywMain, ywStream, wfConfig, dqTask } = page
  const workflow = wfConfig.wfCode ?? ''
  let event: EventForm = { ...formData }
  // A handler's own name must not take the place of a reporter who left no number.
  if (!ywMain.id || ywMain.fqRyId === useUserStore().userId) {
    const [known, more] = await Promise.all([
      event.userTel ? undefined : ownData(),
      kind.ownData?.(event).catch(() => undefined),
    ])
    event = { ...event, ...known, ...more, areaId: event.areaId || known?.areaId || '' }
  }
  const starts = String(dqTask.formParameter?.type ?? '').includes('init')
  if (!ywStream.length) event = newEvent(workflow, root, starts, kind, event)
  event.fsTime = dayjs(event.fsTime || (ywStream[0]?.ksTime ?? opened)).valueOf()
  return { ...event, ...kind.always?.(event, read(event.qtJson)) }
}

/** The event as it is stored. */
export function closeEvent({ filled: _, ...given }: EventForm, { always }: EventKind, workflow: string): EventForm {
  const event = { ...given, ...always?.(given) }
  const { userName = '', userTel = '', userIdcard = '', fsTime, fsAddress, voiceMessage } = event
  const extra = Object.fromEntries((extraFields[workflow] ?? []).map((field) => [field, event[field]]))
  return {
    ...event,
    userInfo: JSON.stringify({ userName, userTel, userIdcard }),
    qtJson: JSON.stringify({ ...read(event.qtJson), fsTime: timeText(fsTime), fsAddress, voiceMessage, ...extra }),
  }
}
