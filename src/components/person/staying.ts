import type { PeopleLabelRecord } from '@/api/citydata/peoplelabel'
import { refusalOf, succeeded } from '@/utils/request'
import { blank } from '../form/rows'
import { whole } from './person'
import { type PersonEntering, rowsOf } from './personKind'

/**
 * A colleague may have taken somebody out of a kind while their record stood open: they don't come back unasked, nor is
 * lost what was entered.
 */
export function staying(kind: PersonEntering) {
  const { title, inPerson, found = {}, find } = kind
  const flags = Object.entries(inPerson ? found : {})
  const fields = Object.keys(blank(rowsOf(kind, {})))
  let isGone = false
  return {
    /** Finds that out; answers why it couldn't. */
    async check(idCard = '') {
      if (inPerson && !flags.length) return undefined
      const reply = await find(idCard)
      if (!succeeded(reply)) return refusalOf(reply)
      const now = reply.data
      isGone = !now || flags.some(([flag, value]) => Number(now[flag]) !== value)
      return undefined
    },
    isGone: () => isGone,
    question: (name = '此人') => (isGone ? `${name}已被移出${title.replace(/信息$/, '')}，确认重新登记？` : ''),
    /** The record as it is sent. */
    sent: (label: PeopleLabelRecord) => ({ ...whole(label, fields), ...(isGone && { id: null }) }),
  }
}
