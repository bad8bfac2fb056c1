import { computed, reactive, ref, shallowRef } from 'vue'
import { type ApiResponse, type PageQuery, type PageResult, type RequestFailure, succeeded } from '@/utils/request'

/** A list without records may come as null. */
export type ListCall<Row> = (query: PageQuery) => Promise<ApiResponse<PageResult<Row> | null>>

export interface Question<Row> {
  call: ListCall<Row>
  /** What every page of the list is asked with, beside its number and size. */
  query: object
  /** Makes the records of one page into those to show. */
  convert?: (records: Row[]) => Row[]
}

const size = 10
/** Rows are handed to the page in blocks, so that those far from the screen need not be drawn. */
const blockSize = 20
/** More calls at once would hold up what is tapped next: of a longer list that is loaded anew, each brings more. */
const mostCalls = 20
const idOf = (row?: object) => (row as { id?: unknown } | undefined)?.id

/**
 * A list that the server gives page by page. A page that is not full ends it. A new question drops what is on its
 * way for the one before; the same question asked again leaves the rows in place until the newer ones are there.
 */
export function usePaging<Row extends object>(ask: () => Question<Row>) {
  const blocks = shallowRef<Row[][]>([])
  const total = ref(0)
  const state = ref<'loading' | 'renewing' | 'open' | 'ended' | 'failed'>('loading')
  /** Why the last request failed, as far as anyone said. */
  const reason = ref('')
  /** Whether any reply has come. */
  const answered = ref(false)
  /** Counts how often others have taken the place of rows that showed. */
  const moves = ref(0)
  const rows = computed(() => blocks.value.flat())

  let question: Question<Row> | undefined
  let text = ''
  let pages = 0
  let turn = 0
  let again: () => Promise<void> = () => reload()

  function show(records: Row[]) {
    const last = blocks.value.at(-1)
    const room = last ? blockSize - last.length : 0
    last?.push(...records.slice(0, room))
    const added: Row[][] = []
    for (let start = room; start < records.length; start += blockSize)
      added.push(reactive(records.slice(start, start + blockSize)) as Row[])
    if (added.length) blocks.value = [...blocks.value, ...added]
  }

  async function load(from: number, to: number) {
    const { call, query, convert } = question!
    const mine = ++turn
    reason.value = ''
    const pagesEach = from > 1 ? 1 : Math.ceil(to / mostCalls)
    const rowsEach = size * pagesEach
    try {
      const numbers = Array.from({ length: Math.ceil((to - from + 1) / pagesEach) }, (_, index) => from + index)
      const replies = await Promise.all(numbers.map((current) => call({ ...query, current, size: rowsEach })))
      if (mine !== turn) return
      const lists = replies.map((reply) => {
        if (Array.isArray(reply?.data?.records)) return reply.data
        if (succeeded(reply)) return { records: [], total: 0 }
        throw { errMsg: reply?.msg } satisfies RequestFailure
      })
      // Beyond the end of a list, some servers tell no number.
      const count = Number(lists[0]!.total ?? 0) || (from > 1 ? total.value : 0)
      // A record was added, moved or has gone meanwhile: this page begins elsewhere, and one would stand twice or never.
      const shown = new Set(from > 1 ? rows.value.map(idOf) : [])
      const isMoved =
        count !== total.value || lists[0]!.records.some((row) => idOf(row) != null && shown.has(idOf(row)))
      if (from > 1 && isMoved) return await load(1, to)
      const short = lists.findIndex(({ records }) => records.length < rowsEach)
      const came = short < 0 ? lists : lists.slice(0, short + 1)
      const records = came.flatMap(({ records }) => convert?.(records) ?? records)
      const before = rows.value
      if (from === 1) blocks.value = []
      show(records)
      if (before.some((row, place) => idOf(row) !== idOf(rows.value[place]))) moves.value++
      pages = from - 1 + came.length * pagesEach
      total.value = count
      state.value = short < 0 ? 'open' : 'ended'
    } catch (error) {
      if (mine !== turn) return
      console.warn('a list page did not load', error)
      reason.value = (error as RequestFailure).errMsg ?? ''
      state.value = 'failed'
    }
    answered.value = true
  }

  /** The page after the last one. */
  async function more() {
    if (state.value !== 'open' && state.value !== 'failed') return
    again = more
    state.value = 'loading'
    await load(pages + 1, pages + 1)
  }

  /** Asks anew from page 1: for as many pages as are shown, or (`top`) for the first alone. */
  async function reload(top = false) {
    again = () => reload(top)
    const next = ask()
    const nextText = JSON.stringify(next.query)
    const same = nextText === text && next.call === question?.call
    question = next
    text = nextText
    if (!same) {
      blocks.value = []
      pages = 0
    }
    state.value = blocks.value.length ? 'renewing' : 'loading'
    await load(1, top ? 1 : Math.max(pages, 1))
  }

  /** Asks once more for what did not come. */
  const retry = () => again()

  return { blocks, rows, total, state, reason, answered, moves, more, reload, retry }
}
