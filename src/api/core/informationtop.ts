import { path, request } from '@/utils/request'

/** Texts are HTML. */
export interface Information {
  title: string
  content: string
}

export const informationApi = {
  /** What everybody is told at the start of the app, if anything. */
  getInfo: () => request.get<Information | null>('core/informationtop/getinfo'),
  getInformationByCode: (code: string) =>
    request.get<Information | null>(path`core/informationdisplay/getInformationByCode/${code}`, undefined, {
      isPrompt: false,
    }),
}
