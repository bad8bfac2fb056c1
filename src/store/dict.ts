import { defineStore } from 'pinia'
import { shallowReactive } from 'vue'
import { dictApi, type DictItem, type DmItem } from '@/api/admin/dict'
import { type ApiResponse, succeeded } from '@/utils/request'
import { shareCalls } from '@/utils/shareCalls'
import { toTree, type TreeEntry } from '@/utils/tree'

/**
 * Dictionaries and code tables, asked for once a run and shared by all who use them: copy before marking entries.
 * A refusal gives an empty list and is asked again the next time.
 */
export const useDictStore = defineStore('dict', () => {
  const lists = shallowReactive(new Map<string, unknown[]>())
  const share = shareCalls()

  const cached = <Item, Entry>(
    key: string,
    ask: () => Promise<ApiResponse<Item[]>>,
    shape: (items: Item[]) => Entry[],
  ): Promise<Entry[]> =>
    share(key, async () => {
      const known = lists.get(key)
      if (known) return known as Entry[]
      const reply = await ask()
      if (!succeeded(reply)) return []
      const list = shape(reply.data ?? [])
      lists.set(key, list)
      return list
    })
  const asIs = <Item>(items: Item[]) => items

  const getDict = (name: string): Promise<DictItem[]> =>
    cached(name, () => dictApi.getDictType(name), asIs).catch(() => [])

  const getDictToTree = (name: string): Promise<TreeEntry<DictItem>[]> =>
    cached(
      `${name}Tree`,
      () => dictApi.getDictType(name),
      (items) =>
        toTree(items, Math.min(...items.map(({ pid }) => Number(pid))), { code: 'id', text: 'label', parent: 'pid' }),
    )

  const getDm = (name: string): Promise<DmItem[]> => cached(name, () => dictApi.getCoreDmList(name), asIs)

  const getDmToTree = (name: string): Promise<TreeEntry<DmItem>[]> =>
    cached(
      `${name}Tree`,
      () => dictApi.getCoreDmList(name),
      (items) =>
        items[0]?.dmUplv === undefined ? [] : toTree(items, '0', { code: 'dmCode', text: 'dmName', parent: 'dmUplv' }),
    )

  /** The divisions below a division. */
  const getDmXZQH = (code: string): Promise<DmItem[]> =>
    cached(`dmxingzhengquhua${code}`, () => dictApi.getCoreDmListByXZQH(code), asIs)

  return { getDict, getDictToTree, getDm, getDmToTree, getDmXZQH }
})
