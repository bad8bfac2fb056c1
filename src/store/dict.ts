import { defineStore } from 'pinia'
import { dictApi, type DictItem, type DmItem } from '@/api/admin/dict'
import { askOnce } from '@/utils/askOnce'
import { type ApiResponse, dataOf } from '@/utils/request'
import { toTree, type TreeEntry } from '@/utils/tree'

/**
 * Dictionaries and code tables, asked for once a run and shared by all who use them: copy before marking entries.
 * What did not come is asked for once more, since words and buttons depend on it; then it is thrown, and asked for again
 * the next time.
 */
export const useDictStore = defineStore('dict', () => {
  const { once, forget } = askOnce()

  const list = <Item, Entry = Item>(
    key: string,
    ask: () => Promise<ApiResponse<Item[] | null>>,
    shape: (items: Item[]) => Entry[],
  ): Promise<Entry[]> => {
    const find = async () => shape(dataOf(await ask()) ?? [])
    return once(key, () => find().catch(find))
  }
  const asIs = <Item>(items: Item[]) => items

  /** Some servers send a key that looks like a number as one. */
  const withTexts = (items: DictItem[]) => items.map((item) => ({ ...item, value: String(item.value) }))
  const getDict = (name: string): Promise<DictItem[]> => list(name, () => dictApi.getDictType(name), withTexts)

  const getDictToTree = (name: string): Promise<TreeEntry<DictItem>[]> =>
    list(
      `${name}Tree`,
      () => dictApi.getDictType(name),
      (items) => {
        const ids = new Set(items.map(({ id }) => String(id)))
        const outside = items.map(({ pid }) => pid ?? '').filter((pid) => !ids.has(String(pid)))
        const [top = ''] = outside.toSorted((one, other) => Number(one) - Number(other))
        return toTree(items, top, { code: 'id', text: 'label', parent: 'pid' })
      },
    )

  const getDm = (name: string): Promise<DmItem[]> => list(name, () => dictApi.getCoreDmList(name), asIs)

  const getDmToTree = (name: string): Promise<TreeEntry<DmItem>[]> =>
    list(
      `${name}Tree`,
      () => dictApi.getCoreDmList(name),
      (items) =>
        items[0]?.dmUplv === undefined ? [] : toTree(items, '0', { code: 'dmCode', text: 'dmName', parent: 'dmUplv' }),
    )

  /** The divisions below a division. */
  const getDmXZQH = (code: string): Promise<DmItem[]> =>
    list(`dmxingzhengquhua${code}`, () => dictApi.getCoreDmListByXZQH(code), asIs)

  return { getDict, getDictToTree, getDm, getDmToTree, getDmXZQH, $reset: forget }
})
