import { path, type PageResult, request } from '@/utils/request'
import { session } from '@/utils/request/session'

export interface KnowledgeEntry {
  id: number
  title: string
  summary?: string | null
  /** HTML. */
  content: string
  /** The same as plain text, for searching; what stands before its mark is not part of it. */
  contentText: string
  thumbnail?: string | null
  categoryId: number
  createTime: string
  createUserName: string
  modifyTime?: string | null
  modifyUserName?: string | null
  /** `SysFile` records as JSON text. */
  attachments?: string | null
  /** "开" or "关". */
  isComment: string
  isPraise: string
  isCommentCheck: string
}

export interface KnowledgeCategory {
  id: number
  name: string
  /** The roles that may read it, joined by ","; none: everybody. */
  roleIds?: string | null
}

/** An entry in the table of contents. */
export interface KnowledgeTreeNode {
  id: number
  name: string
  children?: KnowledgeTreeNode[]
  /** A heading without a text of its own. */
  isLock?: boolean
}

export interface KnowledgeQuery {
  /** The knowledge base by its name. */
  typeModel?: string
  /** 0 or nothing: all. */
  categoryId?: number | string
  contentText?: string
  current?: number
  size?: number
}

const quiet = { isPrompt: false, load: false }
const published = { auditStatus: 1 }
/** What may be read without a session has addresses of its own. */
const open = (name: string) => (session.token ? name : `${name}NotPower`)

export const knowledgeBaseApi = {
  fetchList: (query: KnowledgeQuery) =>
    request.get<PageResult<KnowledgeEntry>>(`core/knowledgebase/${open('page')}`, { ...published, ...query }, quiet),
  getAll: (typeModel: string) =>
    request.list<KnowledgeCategory>(`core/knowledgecategory/${open('list')}`, { typeModel }, quiet),
  knowledgeBaseTree: (query: KnowledgeQuery) =>
    request.list<KnowledgeTreeNode>(
      `core/knowledgebase/${open('knowledgeBaseTree')}`,
      { ...published, categoryId: 0, ...query },
      quiet,
    ),
  /** Contents and hits of a handbook are those that everybody gets, also for who has signed in. */
  fetchListNotPower: (query: KnowledgeQuery) =>
    request.get<PageResult<KnowledgeEntry>>('core/knowledgebase/pageNotPower', { ...published, ...query }, quiet),
  knowledgeBaseTreeNotPower: (query: KnowledgeQuery) =>
    request.list<KnowledgeTreeNode>('core/knowledgebase/knowledgeBaseTreeNotPower', { ...published, ...query }, quiet),
  getObj: (id: number | string) =>
    request.get<KnowledgeEntry | null>(
      `core/knowledgebase/${session.token ? 'getByIdIsPower' : 'getByIdNotPower'}/${path`${id}`}`,
      undefined,
      quiet,
    ),
}
