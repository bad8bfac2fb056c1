import type { FormRow } from '@/components/form/rows'
import { usePage } from '@/platform/pages'
import { useUserStore } from '@/store/user'
import type { ApiResponse } from '@/utils/request'

interface Reviewed {
  psPerson: number
  score?: number
}

/** Points for or against whoever reported. */
export const points = <Report extends Reviewed>(): FormRow<Report> => ({
  label: '加扣分',
  prop: 'score',
  control: 'vNumberBox',
  required: true,
  min: -999,
  max: 99999999,
})

/**
 * A report before the one who was chosen to judge it; nobody else has a word. Whoever comes from a message finds what
 * was `said` already to read only; a score of 0 is none.
 */
export function useReview<Report extends Reviewed>(
  find: (query: { id?: string }) => Promise<ApiResponse<Report>>,
  said: keyof Report,
) {
  const { isSend } = usePage().query
  const { userId } = useUserStore()
  let isSaid = false
  return {
    async load(query: { id?: string }) {
      const reply = await find(query)
      isSaid = !!isSend && !!reply.data?.[said]
      return reply
    },
    isSettled: ({ psPerson }: Partial<Report>) => isSaid || psPerson != userId,
  }
}
