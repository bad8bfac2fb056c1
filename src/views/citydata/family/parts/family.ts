import { type AddressEntity, entityApi } from '@/api/citydata/dxbaseentitymain'
import { type Family, familyApi } from '@/api/citydata/dxbasefamily'
import { dict, longText, upTo } from '@/components/form/rowKinds'
import type { FormLine } from '@/components/form/rows'
import { useDictStore } from '@/store/dict'
import { readJson } from '@/utils/readJson'
import { succeeded } from '@/utils/request'

const specialKinds = () => useDictStore().getDict('special_family')

/** What is entered of a family, below its address. */
export const familyRows: FormLine<Family>[] = [
  dict('房屋属性', 'familyType', 'zdjtlx'),
  { label: '特殊家庭', prop: 'special', control: 'vCheckbox', optionsList: specialKinds, id: 'value', names: 'label' },
  longText('说明', 'remark', upTo(3000)),
]

/** The house of a family: the four fields always tell of the same one. */
export const houseOf = ({ id, ywBh, ywMcPath, fieldJson }: AddressEntity): Partial<Family> => ({
  entityId: id,
  entityBh: ywBh,
  code: readJson<{ code?: string }>(fieldJson)?.code,
  entityName: ywMcPath,
})

/** A family with the address that its house has now. */
export async function load({ id = '' }) {
  const reply = await familyApi.getFamily(id)
  const family = reply.data
  if (!succeeded(reply) || !family) return reply
  const house = family.entityId ? (await entityApi.getEntity(family.entityId)).data : undefined
  const entityName = house?.ywMcPath ?? family.entityName
  return { ...reply, data: { ...family, entityName, isAllowance: family.isAllowance || '0' } }
}
