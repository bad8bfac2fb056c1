import { resource } from '@/utils/request'

/** A form that was designed in the administration. */
export interface ServerForm {
  id: number
  name: string
  /** The definition as JSON text. */
  formConfig: string
}

export const serverFormApi = resource<ServerForm>('core/serverform')
