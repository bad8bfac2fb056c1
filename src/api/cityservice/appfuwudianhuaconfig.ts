import { resource } from '@/utils/request'

/** Under which number a department receives calls. */
export interface ServicePhone {
  displayDepartment: string
  tel: string
  displayTel?: string
  remark?: string
  /** 1 the court, 2 the petition bureau. */
  channel?: number
  page?: string
}

export const servicePhoneConfigApi = resource<ServicePhone>('cityservice/appfuwudianhuaconfig', {
  isPrompt: false,
  load: false,
})
