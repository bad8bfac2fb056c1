import { path, request } from '@/utils/request'

/** A kind of record that the administration has designed: what its form, list and search are made of. */
export interface DataAppConfig {
  id: number
  /** Pages name the app by it: "sqsp_bmxx". */
  appCode: string
  appName: string
  /** 1: every record belongs to a department that is chosen in its form. */
  isDept?: number | null
  /** The app whose records its own hang below. */
  parentAppCode?: string | null
  /** The following are JSON texts: a list of `SubApp`, … */
  subAppConfig?: string | null
  /** … an object with the code of the workflow through which its records are made, if any, … */
  otherConfig?: string | null
  /** … `DataAppSearch`, `DataAppList` and the form's `ServerFormOption`. */
  searchConfig?: string | null
  listConfig?: string | null
  formConfig?: string | null
}

export interface SubApp {
  code: string
  name: string
}

export interface DataAppSearch {
  /** 1: records can be searched by their review state. */
  default?: { examine?: number }
  more?: {
    name: string
    /** The field of the record that is searched. */
    code: string
    type: '关键字模糊查询' | '文本全等查询' | '下拉选项' | '日期全等' | '日期时间全等' | '数字全等'
    /** "显示": on phones, too. */
    appDisplay?: string
    options?: string[]
  }[]
}

export interface DataAppColumn {
  name: string
  /** The field of the record that is shown. */
  code: string
  format?: 'date' | 'datetime' | 'age' | 'num' | 'dept' | 'json' | ''
  /** What is shown of a "json" value. */
  keyword?: string
  appDisplay?: unknown
}

export interface DataAppList {
  /** 1: stands on every card. */
  default?: Partial<Record<'dept' | 'createTime' | 'createUser' | 'modifyTime' | 'modifyUser' | 'examine', number>>
  more?: DataAppColumn[]
}

export const dataAppConfigApi = {
  getObjByCode: (code: string) => request.get<DataAppConfig | null>(path`core/dataappconfig/code/${code}`),
}
