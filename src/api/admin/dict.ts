import { path, request, type RequestOptions } from '@/utils/request'

export interface DictItem {
  value: string
  label: string
  description?: string
  /** Only in tree dictionaries. */
  id?: number
  pid?: number
}

export interface DmItem {
  dmCode: string
  dmName: string
  /** The parent's code, "0" at the top. */
  dmUplv?: string
}

const quiet: RequestOptions = { isPrompt: false, load: false }
const division = 'core/dmxingzhengquhua'

export const dictApi = {
  getDictType: (name: string) =>
    request.list<DictItem>(
      `admin/dict/${name.startsWith('static') ? 'statictype' : 'type'}/${path`${name}`}`,
      undefined,
      quiet,
    ),
  getCoreDmList: (name: string) => request.list<DmItem>(path`core/${name}/list`, undefined, quiet),
  getCoreDmListByXZQH: (code: string) => request.list<DmItem>(`${division}/list/${path`${code}`}`, undefined, quiet),
  /** The divisions one level below. */
  getLvData: (code: string) => request.list<DmItem>(`${division}/getLvData/${path`${code}`}`),
  /** The divisions from the top down to this one. */
  getRootData: (code: string) => request.list<DmItem>(`${division}/getRootData/${path`${code}`}`),
  getdmName: (code: string) => request.get<DmItem>(`${division}/infoByCode/${path`${code}`}`),
}
