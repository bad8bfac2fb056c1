/*
 * Fetches a list of car numbers in one request that takes no parameters.
 */
import { request } from '@/utils/request'

export const carRegisterApi = {
  fetchCarAll: () =>
    request.list<{ carNumber: string }>('epidemiccontrol/dxcarregister2/getDxCarRegisterAll', undefined, {
      isPrompt: false,
      load: false,
    }),
}
