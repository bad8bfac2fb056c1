import { shallowRef } from 'vue'
import { knowledgeBaseApi, type KnowledgeCategory } from '@/api/core/knowledgebase'
import { askToSignIn } from '@/core/navigation'
import { useUserStore } from '@/store/user'
import { succeeded } from '@/utils/request'

/** Why something is not shown. Whoever has no session is offered to sign in. */
export function refusal(msg: string, signedOut: string) {
  const { userId } = useUserStore()
  if (!userId) void askToSignIn(signedOut)
  return { code: 1, msg: userId ? msg : signedOut, data: null }
}

function isOpen({ roleIds }: KnowledgeCategory) {
  const allowed = roleIds?.split(',').filter(Boolean) ?? []
  return !allowed.length || useUserStore().roles.some((role) => allowed.includes(String(role)))
}

/** The categories of a knowledge base and the contents of one of them: the first unless another is named. */
export function useContents(typeModel: string) {
  const categories = shallowRef<KnowledgeCategory[]>([])
  const find = (categoryId?: string | number) =>
    categories.value.find(({ id }) => String(id) === String(categoryId)) ?? categories.value[0]

  async function load(categoryId?: string | number) {
    const reply = await knowledgeBaseApi.getAll(typeModel)
    if (!succeeded(reply)) return reply
    categories.value = reply.data
    const category = find(categoryId)
    if (!category) return refusal('暂无专栏可查看，请联系管理员!', '无专栏可查看,是否登录后查看!')
    if (!isOpen(category)) return refusal('当前账号无权限查看该专栏，请联系管理员!', '当前专栏需登录后查看!')
    return knowledgeBaseApi.knowledgeBaseTreeNotPower({ typeModel, categoryId: category.id })
  }
  return { categories, find, load }
}
