/*
 * Makes the court's reception a phone entry, with one number from the settings as both `tel` and
 * `displayTel`.
 */
import type { ServicePhone } from '@/api/cityservice/appfuwudianhuaconfig'
import { settings } from '@/config/settings'

const { court: tel } = settings.receptionPhones
export const court: ServicePhone = { displayDepartment: 'Merith法院网格法官接待中心：', tel, displayTel: tel }
