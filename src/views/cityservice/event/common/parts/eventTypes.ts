import { type EventType, eventTypeApi } from '@/api/cityservice/eventtype'
import { expiring } from '@/platform/storage'
import { partOf } from '@/utils/partOf'
import { readJson } from '@/utils/readJson'
import { dataOf } from '@/utils/request'
import { toTree, type TreeEntry } from '@/utils/tree'

/** The first of a kept tree tells whether any has others below it, and for which workflow it was asked. */
type TypeEntry = TreeEntry<EventType> & { isTree?: boolean; workflow?: string }

interface Kept {
  /** Every type, not as a tree. */
  all?: EventType[]
  [root: string]: TypeEntry[] | EventType[] | undefined
}

const day = 86_400
const kept = () => readJson<Kept>(expiring.get('eventType')) ?? {}
const keep = (types: Kept) => expiring.set('eventType', JSON.stringify({ ...kept(), ...types }), day)

async function ask(typeCode?: string, workflowPower?: string) {
  const narrowed = typeCode === undefined ? {} : { typeCode, workflowPower, isFalseDel: 1 }
  return dataOf(await eventTypeApi.fetchList({ current: 1, size: 10_000, ...narrowed })).records
}

/** What can be chosen below a type (all, when it has no name); each workflow may have its own choice. */
export async function typesBelow(root: string, workflow = ''): Promise<TypeEntry[]> {
  const known = kept()[root] as TypeEntry[] | undefined
  if (known?.length && (known[0]!.workflow ?? workflow) === workflow) return known
  const types = await ask(root, workflow)
  const top = root ? types.find(({ typeCode }) => typeCode === root)?.id : 0
  if (top === undefined) return []
  const tree: TypeEntry[] = toTree(types, top, { code: 'id', text: 'typeName', parent: 'pid' })
  if (!tree[0]) return []
  Object.assign(tree[0], { isTree: tree.some(({ children }) => children), workflow })
  keep({ [root]: tree })
  return tree
}

export async function allTypes(): Promise<EventType[]> {
  const known = kept().all
  if (known) return known
  const all = await ask()
  if (all.length) keep({ all })
  return all
}

/** Each type in which the text occurs, with what lies above it. */
export function searchTypes(types: TypeEntry[], text: string): TypeEntry[] {
  const isPart = partOf(text)
  return types.flatMap((type) => {
    const children = searchTypes(type.children ?? [], text)
    const holds = Object.values(type).some((value) => typeof value === 'string' && isPart(value))
    return holds || children.length ? { ...type, children } : []
  })
}
