import { onScopeDispose, shallowRef } from 'vue'
import { knowledgeBaseApi, type KnowledgeCategory } from '@/api/core/knowledgebase'
import { askToSignIn } from '@/core/navigation'
import { useUserStore } from '@/store/user'
import { succeeded } from '@/utils/request'

/**
 * Why something is not shown. Whoever has no session is offered to sign in, unless they have left the `place` from which
 * it was asked for.
 */
export function useRefusal(place: () => unknown = () => '') {
  let isLeft = false
  onScopeDispose(() => (isLeft = true))
  return (msg: string, signedOut: string, from = place()) => {
    const { userId } = useUserStore()
    if (!userId && !isLeft && from === place()) void askToSignIn(signedOut)
    return { code: 1, msg: userId ? msg : signedOut, data: null }
  }
}

function isOpen({ roleIds }: KnowledgeCategory) {
  const allowed = roleIds?.split(',').filter(Boolean) ?? []
  return !allowed.length || useUserStore().roles.some((role) => allowed.includes(String(role)))
}

/** The categories of a knowledge base and the contents of one of them: the first unless another is named. */
export function useContents(typeModel: string, place?: () => unknown) {
  const refusal = useRefusal(place)
  const categories = shallowRef<KnowledgeCategory[]>([])
  const find = (categoryId?: string | number) =>
    categories.value.find(({ id }) => String(id) === String(categoryId)) ?? categories.value[0]

  async function load(categoryId?: string | number) {
    const from = place?.()
    const reply = await knowledgeBaseApi.getAll(typeModel)
    if (!succeeded(reply)) return reply
    categories.value = reply.data
    const category = find(categoryId)
    if (!category) return refusal('暂无专栏可查看，请联系管理员!', '无专栏可查看,是否登录后查看!', from)
    if (!isOpen(category)) return refusal('当前账号无权限查看该专栏，请联系管理员!', '当前专栏需登录后查看!', from)
    return knowledgeBaseApi.knowledgeBaseTreeNotPower({ typeModel, categoryId: category.id })
  }
  return { categories, find, load }
}
