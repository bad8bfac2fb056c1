import { request } from '@/utils/request'

export const carRegisterApi = {
  fetchCarAll: () =>
    request.get<{ carNumber: string }[] | null>('epidemiccontrol/dxcarregister2/getDxCarRegisterAll', undefined, {
      isPrompt: false,
      load: false,
    }),
}
