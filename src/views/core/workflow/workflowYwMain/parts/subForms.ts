import { type Component, defineAsyncComponent } from 'vue'
import ServerForm from '../workflowFromServer.vue'
import LoadingForm from './loadingForm.vue'
import MissingForm from './missingForm.vue'

/** Every form that a workflow may name lies in a folder "workflow" or "workflowForm" below the views. */
const files = import.meta.glob<Component>(['/src/views/**/{workflow,workflowForm}/*.vue', '!/src/**/parts/**'], {
  import: 'default',
})

/** Asks again and again on a weak network: without its form the page is of no use. */
const arriving = (loader: () => Promise<Component>) =>
  defineAsyncComponent({
    loader,
    loadingComponent: LoadingForm,
    delay: 0,
    onError: (_, retry, fail, attempts) => void (attempts < 60 ? setTimeout(retry, 2000) : fail()),
  })

const nameOf = (path: string) => path.replaceAll('/', '-')
const byName = new Map<string, Component>([
  ...Object.entries(files).map(([file, load]) => [nameOf(file.slice(5, -4)), arriving(load)] as const),
  ['views-core-workflow-workflowYwMain-workflowFromServer', ServerForm],
])

// Workflows of events may name their form by the kind of event alone; the common form finds the kind by itself.
const eventForm = byName.get('views-cityservice-event-eventinfo-workflowForm-form')
for (const kind of 'shehuizhian gongyong yingshanghuanjing xingfangshixiang sifatiaojie knsq renda jdjb'.split(' '))
  if (eventForm) byName.set(kind, eventForm)

/** The form at the path that a workflow's configuration names; without one it is the form designed for it. */
export const subFormAt = (path?: string) => (path ? (byName.get(nameOf(path)) ?? MissingForm) : ServerForm)
