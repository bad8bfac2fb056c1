import { computed } from 'vue'
import { pageFromData } from '@/config/pageTable'
import { toQuery } from '@/utils/query'
import { waitFor } from '@/utils/waitFor'
import { navTo } from './navigation'
import { useServerPages } from './serverPages'

interface Visited {
  id: number | string
  special?: string | null
}

/** The server names the page that records a visit to a home. Where it names none, nobody is visited. */
export function useHomeVisit() {
  const { named, find } = useServerPages()
  const page = computed(() => String(named.value.findLast(({ label }) => label === '入户走访')?.value ?? ''))

  /** `address` is the path of a house, `family` whoever lives there. */
  async function visit(address: string, family?: Visited) {
    if (!(await waitFor(find()))) return
    const query = { address, familyId: family?.id ?? '', special: family?.special ?? '' }
    const path = pageFromData(page.value)
    if (!path.includes('?')) return navTo(path, query)
    const given = Object.entries(query).filter(([, value]) => value !== '')
    return navTo(pageFromData(`${path}&${toQuery(Object.fromEntries(given))}`))
  }

  return { page, visit }
}
