import { ref } from 'vue'
import { pageFromData } from '@/config/pageTable'
import { useDictStore } from '@/store/dict'
import { toQuery } from '@/utils/query'
import { navTo } from './navigation'

interface Visited {
  id: number | string
  special?: string | null
}

/** The server names the page that records a visit to a home. Where it names none, nobody is visited. */
export function useHomeVisit() {
  const page = ref('')
  void useDictStore()
    .getDict('router_code')
    .then((routes) => (page.value = String(routes.findLast(({ label }) => label === '入户走访')?.value ?? '')))

  /** `address` is the path of a house, `family` whoever lives there. */
  function visit(address: string, family?: Visited) {
    const query = { address, familyId: family?.id ?? '', special: family?.special ?? '' }
    const path = pageFromData(page.value)
    if (!path.includes('?')) return navTo(path, query)
    const given = Object.entries(query).filter(([, value]) => value !== '')
    return navTo(pageFromData(`${path}&${toQuery(Object.fromEntries(given))}`))
  }

  return { page, visit }
}
