/*
 * Offers the handbook in the menus and answers for its categories, article pages, table of
 * contents and single articles. Pages and contents both go through one search that leaves out what
 * the reader may not read, while the addresses for a single article test the same rule themselves.
 * The same rows serve everybody; only the menu entry differs between residents and those at work.
 */
import type { KnowledgeTreeNode } from '../../../src/api/core/knowledgebase'
import { partOf } from '../../../src/utils/partOf'
import type { Account } from '../../core/accounts'
import { refuse } from '../../core/refusal'
import { redirect, type Server } from '../../core/server'
import { administered, pageOf } from '../../core/table'
import { categories, entries, type KeptCategory, type KeptEntry, typeModel } from './entries'
import { isFor } from './readers'

/** Articles that stay useful, by category and as a table of contents. Some categories are for certain roles. */
export default (server: Server) => {
  const { open } = server
  const model = encodeURIComponent(typeModel)
  // The same entries: residents leaf through them by subject, those at work look them up.
  const works = (user: Account) => server.can(user, 'DXROLE_WORK')
  // The model name is Chinese text and has to be encoded before it can stand in an address.
  const handbook = `views/core/knowledge/knowledgebase/knowledgebase-treeView?typeModel=${model}` as const
  server.menu('便民查询', [['便民手册', 'policy', 'green', handbook]], { when: (user) => !works(user) })
  server.menu('便民查询', [['知识库', 'book', 'blue', `views/core/knowledge/index?typeModel=${model}`]], {
    when: works,
  })

  const kept = server.table<KeptCategory>('core/knowledgecategory', {
    see: 'everyone',
    ...administered,
    rows: categories,
  })
  const table = server.table<KeptEntry>('core/knowledgebase', {
    // Administrators also see entries that isFor would refuse, such as one whose auditStatus is
    // not 1. The open addresses below make no such exception.
    see: (entry, user) => isFor(entry, server, user) || server.can(user, 'DXROLE_ADMIN'),
    ...administered,
    rows: entries(),
  })

  /** With and without a session the same holds: what a category is closed to, nobody gets by another address. */
  function find({ typeModel, categoryId, contentText = '' }: Record<string, string | undefined>, user?: Account) {
    // An empty contentText is the default when no search is given. A categoryId that is missing,
    // empty or 0 sets no limit, because Number then yields NaN or 0, both falsy.
    const isPart = partOf(contentText)
    return table.rows.filter(
      (entry) =>
        entry.typeModel === typeModel &&
        (!Number(categoryId) || entry.categoryId === Number(categoryId)) &&
        isPart(entry.contentText) &&
        isFor(entry, server, user),
    )
  }
  function treeOf(found: KeptEntry[]) {
    // All nodes are made before any is linked, so a child finds its parent wherever the two stand
    // in the list.
    const nodes = new Map<unknown, KnowledgeTreeNode>(
      found.map(({ id, title: name, isLock }) => [id, { id, name, isLock }]),
    )
    // The nodes are shared objects: a child is pushed into its parent's node and then left out of
    // the result. With the sample entries, 6 and 7 hang below 5, 5 hangs below 4, and only 4 is
    // returned at the top.
    return found.flatMap(({ id, parentId }) => {
      const [node, above] = [nodes.get(id)!, nodes.get(parentId)]
      if (above) (above.children ??= []).push(node)
      return parentId ? [] : node
    })
  }

  for (const end of ['', 'NotPower']) {
    open.get(`core/knowledgecategory/list${end}`, ({ query }) =>
      kept.rows.filter((one) => one.typeModel === query.typeModel),
    )
    // Headings have no text to open, so they appear in the tree but not in the pages. They are
    // taken out before the page is cut, which keeps them from using up places.
    open.get(`core/knowledgebase/page${end}`, ({ query, user }) =>
      pageOf(
        find(query, user).filter(({ isLock }) => !isLock),
        query,
      ),
    )
    open.get(`core/knowledgebase/knowledgeBaseTree${end}`, ({ query, user }) => treeOf(find(query, user)))
  }
  for (const way of ['getByIdIsPower', 'getByIdNotPower'])
    open.get(`core/knowledgebase/${way}/:id`, ({ params, user }) => {
      // An unknown id and an article closed to the reader get the same refusal, so the answer
      // doesn't tell which of the two it was.
      const entry = table.find((params as { id: string }).id)
      if (!entry || !isFor(entry, server, user)) throw refuse('该内容不存在或不对您开放')
      return entry
    })

  /** A shared link leads into the app. */
  server.web.get('dodozadare/*', ({ request }) => {
    // Moves the rest of the path behind the hash and keeps the query: /dodozadare/views/a?id=3
    // leads to /#/views/a?id=3.
    const { pathname, search } = new URL(request.url)
    return redirect(`/#/${pathname.split('/dodozadare/')[1]}${search}`)
  })
}
