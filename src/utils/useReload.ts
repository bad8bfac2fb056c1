import { useEvent } from '@/platform/events'
import { onShow, topPage, usePage } from '@/platform/pages'

/** Calls after each of these global events; "show" is the return to the page. */
export function useReload(events: readonly string[], reload: (event: string) => unknown) {
  for (const event of events) if (event !== 'show') useEvent(event, () => void reload(event))
  // A page that is being built has its first showing still before it; one built below another is returned to.
  const page = usePage()
  let opening = page.exposed === undefined && topPage() === page
  onShow(() => {
    if (!opening && events.includes('show')) void reload('show')
    opening = false
  })
}
