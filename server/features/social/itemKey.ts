import type { ItemKey } from '../../../src/api/core/servicecomment'
import { refuse } from '../../core/refusal'

/** One text for an item of any kind, to compare items by. */
export const keyOf = ({ infoId, infoSourceMain, infoSourceDeputy }: Partial<ItemKey>) => {
  if (!infoId) throw refuse('没有找到该内容')
  return JSON.stringify([String(infoId), infoSourceMain ?? '', infoSourceDeputy ?? ''])
}
