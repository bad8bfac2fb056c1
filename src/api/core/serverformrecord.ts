import { resource } from '@/utils/request'

/** One filled-in form. */
export interface FilledForm {
  id: number
  formId: number
  userName: string
  createTime: string
  /** Everything that was filled in, as JSON text. */
  appInfo: string
}

export const filledFormApi = resource<FilledForm>('core/serverformrecord')
