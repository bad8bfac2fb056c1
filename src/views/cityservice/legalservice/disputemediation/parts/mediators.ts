import { ref } from 'vue'
import type { DictItem } from '@/api/admin/dict'
import {
  mediationApi,
  type MediatorProfile,
  type OrganizationOption,
} from '@/api/cityservice/legalservicedisputemediation'
import { showToast } from '@/platform/feedback'
import { onShow } from '@/platform/pages'
import { useDictStore } from '@/store/dict'
import { readJson } from '@/utils/readJson'
import { succeeded } from '@/utils/request'

const positions: Record<string, string> = { 1: '调解主任', 2: '调解副主任', 3: '调解员' }
export const positionOf = ({ jobType }: MediatorProfile) => positions[jobType] ?? ''

export const portraitOf = ({ headImage, sex }: MediatorProfile) =>
  headImage || `/static/images/legalservice/${['0', '2'].includes(String(sex)) ? 'female' : 'male'}.png`

/** What mediators name by keys: the organisations they work for and the kinds of dispute they know. */
export function useMediators() {
  const organizations = ref<OrganizationOption[]>([])
  const kinds = ref<DictItem[]>([])
  // What did not arrive is asked for again.
  onShow(async () => {
    kinds.value = await useDictStore().getDict('TiaoJieZhuanChang')
    if (organizations.value.length) return
    const reply = await mediationApi.getAllOrganization().catch(() => undefined)
    if (succeeded(reply)) organizations.value = reply!.data
    else if (reply) showToast('获取数据失败')
  })

  /** Keys that nobody knows any more are left out. */
  const named = <Entry extends { value: string | number }>(
    entries: Entry[],
    field: keyof Entry,
    keys: (string | number)[],
  ) => keys.flatMap((key) => entries.find(({ value }) => String(value) === String(key))?.[field] || []).join(',')
  const of = (field: 'label' | 'address') => (mediator: MediatorProfile) =>
    named(organizations.value, field, String(mediator.organizationId ?? '').split(','))

  return {
    organizationsOf: of('label'),
    addressesOf: of('address'),
    specialitiesOf: ({ expertise }: MediatorProfile) =>
      named(kinds.value, 'label', [readJson<string[]>(expertise) ?? []].flat()),
  }
}
