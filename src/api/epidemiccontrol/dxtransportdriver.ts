/*
 * Builds the calls for driver records wholly from `resource`, which decides their names and
 * behaviour.
 */
import { resource } from '@/utils/request'

export interface TransportDriver {
  id: number | string
  driverName: string
  driverTel?: string | null
  deptId: number
}

export const transportDriverApi = resource<TransportDriver>('epidemiccontrol/dxtransportdriver', {
  isPrompt: false,
  load: false,
})
