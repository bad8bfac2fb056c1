import { reactive, ref, shallowReactive } from 'vue'
import { showToast } from '@/platform/feedback'
import { type ApiResponse, refusalOf, succeeded } from '@/utils/request'

type Calls = Record<string, () => Promise<ApiResponse<unknown>>>

/**
 * What a board shows comes from several calls at once, each part as soon as it is there:
 *
 *     const board = useBoard({ totals: heatingApi.allStatistics, places: heatingApi.deptRanking })
 *
 *     <boardPage title="民生问题" sub-title="供热专项" :board> … board.data.totals … </boardPage>
 *
 * A refresh leaves what shows until its successor is there; with `anew` it begins as the page did, empty.
 */
export function useBoard<Of extends Calls>(calls: Of, { anew = false } = {}) {
  type Data = { [Name in keyof Of]?: Awaited<ReturnType<Of[Name]>>['data'] }
  const data = shallowReactive<Data>({})
  const loading = ref(false)
  /** Some of it did not come: what shows may be old, or 0 for want of an answer. */
  const isPartial = ref(false)
  /** Counts the refreshes: as a key it lets a part of the board begin anew. */
  const round = ref(0)

  async function load() {
    const mine = ++round.value
    loading.value = true
    if (anew) for (const name in data) delete data[name]
    const fill = async (name: keyof Of) => {
      const reply = await calls[name]!()
      if (mine !== round.value) return
      if (succeeded(reply)) return Object.assign(data, { [name]: reply.data })
      showToast(refusalOf(reply))
    }
    // Of failures the request layer tells.
    const filled = await Promise.all(Object.keys(calls).map((name) => fill(name).catch(() => undefined)))
    if (mine !== round.value) return
    loading.value = false
    isPartial.value = !filled.every(Boolean)
  }
  void load()

  return reactive({ data: data as Data, loading, isPartial, round, load })
}
