export interface RequestOptions {
  /** Show the server's text of a failure. On unless told otherwise. */
  isPrompt?: boolean
  /** The app asks by itself: not even a lost network is told. */
  silent?: boolean
  /** The waiting mask, one for all overlapping calls. */
  load?: boolean
  /** Further headers; `isToken` false sends no bearer token. */
  header?: Record<string, string | boolean>
  /**
   * Said again because no answer came, it is done once. So are all calls but GETs, unless told otherwise: a GET that
   * changes something says true, what is often repeated on purpose says false. A text tells it from other calls where its
   * data are new with each try.
   */
  once?: boolean | string
  /** Fields of what comes that hold lists, also when the server has left them out. */
  lists?: string[]
  /** Milliseconds. */
  timeout?: number
}

export interface ApiResponse<Data = unknown> {
  code: number | string
  msg?: string
  data: Data
}

export interface PageResult<Row> {
  records: Row[]
  total: number
  size: number
  current: number
  pages: number
}

export interface PageQuery {
  current: number
  size: number
  [filter: string]: unknown
}

/** What a failed call throws. `statusCode` 0: the user has been told, or need not be. */
export interface RequestFailure {
  statusCode?: number
  errMsg?: string
  result?: { statusCode: number; data: unknown }
  /** Set at once by a caller that shows it in its own place: no toast says it again. */
  told?: boolean
}
