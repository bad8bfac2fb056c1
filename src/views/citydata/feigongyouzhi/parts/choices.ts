/*
 * Maps numeric codes to the labels offered for them; the forms of this folder share these lists.
 */
import { options } from '@/components/form/rowKinds'

/** What all organisations are described with. */
export const grids = options({ 1: '网格一', 2: '网格二', 3: '网格三', 4: '网格四' })
export const attention = options({ 0: '严重', 1: '中等', 2: '一般', 3: '取消关注' })
export const partyKinds = options({ 1: '联合', 2: '独立', 3: '派驻' })
export const idCardAlone = options({ 0: '居民身份证' })
