/*
 * Holds the department at which the user stands, the departments above and below it, and how far
 * up the user may go. `load` fills the map and sets the start; the computed values follow from
 * these two.
 */
import { computed, ref, shallowRef } from 'vue'
import type { DeptRecord } from '@/api/admin/dept'
import { type DeptMap, useDeptStore, wayTo } from '@/store/dept'
import { useUserStore } from '@/store/user'

/**
 * '市->区' has depth 2.
 */
const depthOf = ({ fullName }: DeptRecord) => fullName.split('->').length

/** The way through the departments, down from the signed-in user's own. */
export function useUnits() {
  const own = useUserStore().userInfo?.deptId
  const units = shallowRef<DeptMap>({})
  const unit = shallowRef<DeptRecord>()
  const asking = ref(false)

  /** From the top down to the current department. */
  const chain = computed(() => (unit.value ? wayTo(unit.value.deptId, units.value) : []))
  const below = computed(() => Object.values(units.value).filter(({ parentId }) => parentId === unit.value?.deptId))

  // With the own department unknown, as before `load` is done, 99 keeps `mayEnter` false for every
  // shallower department.
  const ceiling = computed(() => (own && units.value[own] ? depthOf(units.value[own]) : 99))
  const mayEnter = (dept: DeptRecord) => depthOf(dept) >= ceiling.value

  async function load() {
    asking.value = true
    // A failed request counts as an empty map, so `asking` still ends.
    units.value = await useDeptStore()
      .getDept()
      .catch(() => ({}))
    unit.value = own ? units.value[own] : undefined
    asking.value = false
  }

  return { own, units, unit, chain, below, mayEnter, asking, load }
}
