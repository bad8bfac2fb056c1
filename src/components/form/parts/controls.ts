import { type Component, markRaw, shallowReactive } from 'vue'
import type { FormLine } from '../rows'

const files = import.meta.glob<Component>(['/src/components/**/{v[A-Z]*,pickerVillage}.vue', '!/src/**/parts/**'], {
  import: 'default',
})
const sources = new Map(Object.entries(files).map(([file, load]) => [file.slice(file.lastIndexOf('/') + 1, -4), load]))

/** Controls by name: the component once its code is there, "failed" when it did not arrive. */
export const controls = shallowReactive(new Map<string, Component | 'failed' | undefined>())

export async function loadControl(name: string) {
  const source = sources.get(name)
  if (!source) throw new Error(`There is no control ${name}`)
  if (controls.has(name) && controls.get(name) !== 'failed') return
  controls.set(name, undefined)
  try {
    controls.set(name, markRaw(await source()))
  } catch {
    controls.set(name, 'failed')
  }
}

/** The controls that rows name, also of those rows that don't show yet. */
export const controlsOf = (lines: readonly FormLine[]) =>
  lines.flatMap((line) => {
    if ('heading' in line || line.text) return []
    const { control = 'vInput' } = line
    return typeof control === 'string' ? control : []
  })
