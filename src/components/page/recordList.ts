import type { FilterDef } from '@/components/uni-list/filters'
import type { ListCall } from '@/components/uni-list/usePaging'
import type { MaskKind } from '@/utils/maskUtils'
import type { ApiResponse } from '@/utils/request'

type Shown = string | number | null | undefined
/** A field of the record, or what is made of it. */
export type From<Row, Value = Shown> = (string & keyof Row) | ((row: Row) => Value)

export interface RecordLine<Row extends object> {
  /** With its colon. */
  label?: string
  value: From<Row>
  /** The value is a key of this dictionary, whose name is shown. */
  dictionary?: string
  /** Personal data is masked. */
  mask?: MaskKind
  when?: (row: Row) => unknown
}

export interface RecordButton<Row extends object> {
  text: string
  when?: (row: Row) => unknown
  /** A question to answer first. */
  ask?: string
  /** What the tap does, or a call to the server after which the list is loaded anew. */
  run?: (row: Row) => unknown
  call?: (row: Row) => Promise<ApiResponse>
  /** Told after the call. */
  done?: string
}

export interface RecordCard<Row extends object> {
  title: From<Row>
  /** Address of a picture at the left. */
  picture?: From<Row>
  state?: (row: Row) => { text: Shown; type?: 'primary' | 'success' | 'warning' | 'danger' }
  lines?: RecordLine<Row>[]
  buttons?: RecordButton<Row>[]
  /** A tap on the card. */
  open?: (row: Row) => unknown
}

/** A "select" may take its options from a dictionary. */
export type RecordFilter = FilterDef & { dictionary?: string }

/**
 * A page that is a list. Its template is `<recordList :list="schools" />`, with
 *
 *     const schools: RecordList<School> = {
 *       call: schoolApi.fetchList,
 *       search: 'name',
 *       add: () => navTo('views/…/schoolAdd'),
 *       card: {
 *         title: 'xuexiaoName',
 *         lines: [{ label: '学校地址: ', value: 'xuexiaoAddress' }],
 *         open: ({ id }) => navTo('views/…/schoolView', { id }),
 *       },
 *     }
 */
export interface RecordList<Row extends object> {
  call: ListCall<Row>
  /** Sent with every request. */
  parameters?: object
  /** Without a search field the bar shows the title. */
  title?: string
  /** The query parameter that carries the keyword. */
  search?: string
  placeholder?: string
  filters?: RecordFilter[]
  /** For each filter the place that is chosen at first; place 0 is "全部". */
  chosen?: number[][]
  tabs?: { id: string | number; name: string }[]
  /** The query parameter that receives the tapped tab's id. */
  tabField?: string
  card: RecordCard<Row>
  /** The plus button. */
  add?: () => unknown
  /** Global events after which the list is loaded anew; "show" is the return to the page. */
  reloadOn?: string[]
}
