import type { SearchParams } from '@/components/list/search'
import type { Choice, FilterDef } from '@/components/uni-list/filters'
import type { ListTab } from '@/components/uni-list/tabs'
import type { ListCall } from '@/components/uni-list/usePaging'
import type { MaskKind } from '@/utils/maskUtils'
import type { FormLine, StateTag } from '../form/rows'
import type { RecordButton } from './press'

type Shown = string | number | null | undefined
/** A field of the record, or what is made of it. */
export type From<Row, Value = Shown> = (string & keyof Row) | ((row: Row) => Value)

export interface RecordLine<Row extends object> {
  /** With its colon. */
  label?: string
  value: From<Row>
  /** The value is a key of this dictionary, whose name is shown, or several joined by ",". */
  dictionary?: string
  /** The same of a code table. */
  codeTable?: string
  /** Personal data is masked. */
  mask?: MaskKind
  /** The value is a time, shown like this: "YYYY-MM-DD HH:mm". */
  dateformat?: string
  /** The value is the JSON text of files, which are shown. */
  files?: boolean
  /** In place of a label. */
  icon?: string
  /** The number that a tap on the line calls. */
  dial?: From<Row>
  /** What somebody has written at length: its first lines show. */
  written?: boolean
  /** Shares its line with the next one where both have room. */
  short?: boolean
  when?: (row: Row) => unknown
}

export interface RecordCard<Row extends object> {
  /** A line where the name must be masked: `{ value: 'fullName', mask: 'tmName' }`. */
  title: From<Row> | RecordLine<Row>
  /** The title is what somebody has written: its first two lines show. */
  written?: boolean
  /** The picture at the left, as it is stored: the first one shows, or that there is none. */
  picture?: From<Row>
  /** The picture is round; in place of a missing one stands this icon. */
  avatar?: string
  /** The picture stands above the text, as wide as the card. */
  wide?: boolean
  state?: (row: Row) => StateTag
  /** The number that it is about, large beside the title. */
  figure?: From<Row>
  /** A red dot: something here is unread. */
  dot?: (row: Row) => boolean
  /** Words beside each other, or states in their colours. */
  tags?: (row: Row) => (string | StateTag)[]
  lines?: RecordLine<Row>[]
  /** A bar that shows how far it has come, in percent. */
  progress?: (row: Row) => number
  /** Several states beside each other, each under its name. */
  band?: (row: Row) => ({ label: string } & StateTag)[]
  buttons?: readonly RecordButton<Row>[]
  /** A tap on the card. */
  open?: (row: Row) => unknown
}

/** The choices are listed, those of a dictionary, or brought by a call. */
export type RecordFilter = Omit<FilterDef, 'option'> & {
  dictionary?: string
  option?: Choice[] | (() => Promise<Choice[]>)
}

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
 *         buttons: [opens('修改', 'views/…/schoolEdit'), deletes(schoolApi.delObj, '确认删除该学校?')],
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
  /** Looks for the keyword while it is typed. */
  searchesTyping?: boolean
  placeholder?: string
  filters?: RecordFilter[]
  /** Rows of a side panel behind a button of the bar; what is entered is sent as query parameters. */
  panel?: readonly FormLine[]
  /** What is entered in it at first. */
  entered?: Record<string, unknown>
  /** In place of all these: a search bar with a popup of further filters. */
  finder?: SearchParams
  /** What filters are set to at first, by their `type`: `{ kind: '2' }`. */
  chosen?: Record<string, string | undefined>
  tabs?: ListTab[]
  /** The query parameter that receives the tapped tab's id. */
  tabField?: string
  /** The place of the tab that stands for the whole list, with which the page begins; the first. */
  tab?: number
  card: RecordCard<Row>
  /** The plus button. */
  add?: () => unknown
  /** Global events after which the list is loaded anew; left out, the return to the page ("show"). */
  reloadOn?: string[]
}
