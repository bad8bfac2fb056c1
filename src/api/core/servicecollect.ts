import { resource } from '@/utils/request'

/** Something that a user has put aside: a lawyer, a mediator, an article. */
export interface CollectRecord {
  id: number
  /** What it is, as a word for the user: "律师". */
  type: string
  /** The person's user id, the article's id. */
  dataId: number | string
  /** JSON text of a `CollectContent`. */
  collectContent: string
}

/** The card that leads back to it. */
export interface CollectContent {
  /** Lines of text; the first is the name. */
  content: string[]
  /** The page that shows it, with its query. */
  appUrl: string
  /** A stored file or a picture under /static/. */
  image: string
}

const { fetchList, addObj, delObj } = resource<CollectRecord>('core/servicecollect', { isPrompt: false, load: false })
export const collectApi = {
  /** The user's own, narrowed by `dataId` and `type`. */
  fetchList: fetchList as (
    query: Parameters<typeof fetchList>[0] & { dataId?: number | string; type?: string },
  ) => ReturnType<typeof fetchList>,
  addObj,
  cancelCollect: delObj,
}
