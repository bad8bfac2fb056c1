import { loadCare } from './care'

/** What must stand before the first page is built. A restart of the app runs it again. */
export function startUp() {
  loadCare()
}
