import { computed, shallowRef } from 'vue'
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
export function useContents(typeModel: string, categoryId: () => string | number | undefined) {
  const categories = shallowRef<KnowledgeCategory[]>([])
  const category = computed(
    () => categories.value.find(({ id }) => String(id) === String(categoryId())) ?? categories.value[0],
  )

  async function load() {
    const reply = await knowledgeBaseApi.getAll(typeModel)
    if (!succeeded(reply)) return reply
    categories.value = reply.data
    if (!category.value) return refusal('暂无专栏可查看，请联系管理员!', '无专栏可查看,是否登录后查看!')
    if (!isOpen(category.value)) return refusal('当前账号无权限查看该专栏，请联系管理员!', '当前专栏需登录后查看!')
    return knowledgeBaseApi.knowledgeBaseTreeNotPower({ typeModel, categoryId: category.value.id })
  }
  return { categories, category, load }
}
