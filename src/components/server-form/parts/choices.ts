import { isEmpty, sameKey } from '@/components/choice/parts/entries'
import { request, succeeded } from '@/utils/request'
import type { ServerFormChoice, ServerFormColumn, ServerFormRecord } from '../option'

export interface Choice extends ServerFormChoice {
  label: string
  children?: Choice[]
}

const isRecord = (item: unknown): item is ServerFormChoice => typeof item === 'object' && item !== null

/** Options in one form, whatever the server calls their fields. Two levels are offered. */
function readChoices(list: unknown, props: ServerFormColumn['props'] = {}, levels = 2): Choice[] {
  const { label = 'label', value = 'value' } = props
  return (Array.isArray(list) ? list : []).filter(isRecord).map((item) => ({
    ...item,
    label: String(item[label] ?? item.label ?? ''),
    value: item[value] ?? item.value,
    children: levels > 1 ? readChoices(item.children, props, levels - 1) : undefined,
  }))
}

export const inlineChoices = ({ dicData }: ServerFormColumn) => readChoices(dicData)

export async function fetchChoices({ dicUrl = '', dicMethod, dicQuery, props }: ServerFormColumn) {
  // Two slashes at the start would name another server.
  const path = dicUrl.replace(/^\/+/, '')
  const quiet = { isPrompt: false, load: false }
  const reply = await (String(dicMethod).toLowerCase() === 'post'
    ? request.post(path, dicQuery ?? {}, quiet)
    : request.get(path, undefined, quiet))
  return succeeded(reply) ? readChoices(reply.data, props) : undefined
}

/** The option that a value stands for, with the one above it: a choice of two levels is stored as a pair. */
export function chosenPath(choices: readonly Choice[], value: unknown): Choice[] {
  if (isEmpty(value)) return []
  const keys = [value].flat()
  for (const choice of choices) {
    if (keys.length > 1 && !sameKey(choice.value, keys[0])) continue
    const below = choice.children?.find((child) => sameKey(child.value, keys.at(-1)))
    if (below) return [choice, below]
    if (!choice.children?.length && sameKey(choice.value, keys.at(-1))) return [choice]
  }
  return []
}

/** Keeps the shown text of a choice, and copies into the record what the column takes from its option. */
export function keepChoice(record: ServerFormRecord, { prop, change, labelTip }: ServerFormColumn, path: Choice[]) {
  record[`$${prop}`] = path.map(({ label }) => label).join('|')
  if (change !== '同步联动取值' || !labelTip) return
  for (const name of labelTip.split(',').map((name) => name.trim())) {
    if (!name) continue
    record[name] = path.at(-1)?.[name] ?? ''
    // The text of an older choice would stand beside the new key.
    if (record[`$${name}`]) record[`$${name}`] = ''
  }
}
