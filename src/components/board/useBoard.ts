import { type InjectionKey, provide, reactive, ref, shallowReactive, watch } from 'vue'
import { showToast } from '@/platform/feedback'
import { topPage, usePage } from '@/platform/pages'
import { type ApiResponse, refusalOf, succeeded } from '@/utils/request'
import { today } from '@/utils/today'
import { useReload } from '@/utils/useReload'
import { useRetry } from '@/utils/useRetry'

/** For the parts of a board, which say so themselves when they did not come. */
export const boardKey: InjectionKey<{ loading: boolean; again: () => unknown }> = Symbol('board')

type Calls = Record<string, () => Promise<ApiResponse<unknown>>>

/**
 * What a board shows comes from several calls at once, each part as soon as it is there:
 *
 *     const board = useBoard({ totals: heatingApi.allStatistics, places: heatingApi.deptRanking })
 *
 *     <boardPage title="民生问题" sub-title="供热专项" :board> … board.data.totals … </boardPage>
 *
 * A refresh leaves what shows until its successor is there; with `anew` it begins as the page did, empty. Whoever comes
 * back from what a figure counts finds the figure of now.
 */
export function useBoard<Of extends Calls>(calls: Of, { anew = false } = {}) {
  type Data = { [Name in keyof Of]?: Awaited<ReturnType<Of[Name]>>['data'] }
  const page = usePage()
  const data = shallowReactive<Data>({})
  const loading = ref(false)
  /** Some of it did not come: what shows may be old, or 0 for want of an answer. */
  const isPartial = ref(false)
  /** Counts the refreshes: as a key it lets a part of the board begin anew. */
  const round = ref(0)

  let missing: string[] = []
  let latest = 0

  async function ask(names = Object.keys(calls)) {
    const mine = ++latest
    loading.value = true
    const fill = async (name: string) => {
      const reply = await calls[name]!()
      if (mine !== latest) return
      if (succeeded(reply)) return Object.assign(data, { [name]: reply.data })
      if (topPage() === page) showToast(refusalOf(reply))
    }
    // Of failures the request layer tells.
    const filled = await Promise.all(names.map((name) => fill(name).catch(() => undefined)))
    if (mine !== latest) return
    loading.value = false
    missing = names.filter((_, place) => !filled[place])
    isPartial.value = missing.length > 0
  }
  function load() {
    round.value++
    if (anew) for (const name in data) delete data[name]
    return ask()
  }
  void load()
  useReload(['show'], () => ask())
  watch(today, load)

  /** Asks only for what did not come. Several parts may do so at once. */
  const again = () => loading.value || ask(missing)
  useRetry(() => isPartial.value && again())

  const board = reactive({ data: data as Data, loading, isPartial, round, load, again })
  provide(boardKey, board)
  return board
}
