import type { LegalAidApplication } from '@/api/cityservice/legalserviceassistance'
import type { PageIn } from '@/config/pageTable'
import { navTo } from '@/core/navigation'
import { markSent, pages, remember, useLeaving, usePage } from '@/platform/pages'
import { readJson } from '@/utils/readJson'

type Application = Partial<LegalAidApplication>
const folder = 'views/cityservice/legalservice/assistance/acceptancerange'

/** The application on its way: what was entered on a page that was left with the arrow is there again on the way forward. */
let gathered: Application = {}

/** The last page, once an application is sent. */
export function finish() {
  for (const page of pages.stack) if (page.path.startsWith(folder)) markSent(page)
  navTo(`${folder}/finish`)
}

/** A page that adds these fields to the application. It begins with what is there already, also after a reload. */
export function useStep(...fields: (keyof Application)[]) {
  const page = usePage()
  const begun = { ...readJson<Application>(page.query.data) }
  // Nothing of the last application, perhaps another person's.
  if (!begun.name) gathered = {}
  else {
    // The pages before this one have all of it.
    useLeaving(() => '')
    // After a reload the last one has.
    const last = pages.stack.findLast(({ path }) => path.startsWith(folder))
    if (!gathered.name) gathered = readJson<Application>(last?.query.data) ?? {}
  }

  function keep(record: Application) {
    gathered = { ...begun, ...gathered, ...Object.fromEntries(fields.map((field) => [field, record[field]])) }
    remember(page, { data: JSON.stringify(gathered) })
  }
  const next = (to: PageIn<`${typeof folder}/`>) => (record: Application) => {
    keep(record)
    navTo(`${folder}/${to}`, { data: JSON.stringify(gathered) })
  }
  return { begun, keep, next }
}
