import type { WorkEvent } from '../../../src/api/core/workeventinfo'
import { pathTo } from '../../city/departments'
import type { Server } from '../../core/server'
import { gridAt } from '../grids'
import { fullNameOf } from './types'

/** What whoever tells of an event may say of it. */
const told = [
  'eventUserName',
  'eventUserIdcard',
  'eventUserTel',
  'deptId',
  'typeId',
  'eventOccurTime',
  'eventAcceptanceSource',
  'eventOccurAddress',
  'eventOccurMapAddress',
  'eventOccurMapType',
  'eventOccurMapLon',
  'eventOccurMapLat',
  'eventOccurDescribe',
  'eventHandleInfo',
  'eventOccurAttachfile',
  'eventOccurFormData',
] as const

/** What was told, and what the city knows of the place and the type. */
export function described(server: Server, form: Partial<WorkEvent>): Partial<WorkEvent> {
  const grid = gridAt({ lng: form.eventOccurMapLon ?? '', lat: form.eventOccurMapLat ?? '' })
  const [, , eventQxName = '', eventJdName = '', eventSqName = ''] = pathTo(grid?.deptId).map(({ name }) => name)
  return {
    ...Object.fromEntries(told.map((field) => [field, form[field]])),
    fullName: fullNameOf(server, form.typeId),
    eventWgId: grid?.id,
    eventQxName,
    eventJdName,
    eventSqName,
  }
}

export const numberOf = ({ id }: WorkEvent) => `SJ${String(id).padStart(8, '0')}`
