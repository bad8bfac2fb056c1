import { logApi } from '@/api/admin/log'
import { showToast } from '@/platform/feedback'
import { shareToWeixin, type SharedMessage } from '@/platform/weixin'
import { useUserStore } from '@/store/user'

/** Shares into a chat; `requestUri` is what the log keeps of it. */
export async function share(message: SharedMessage, requestUri: string) {
  try {
    await shareToWeixin(message)
  } catch {
    return showToast('分享失败')
  }
  const createBy = useUserStore().userInfo?.nickname ?? ''
  await logApi.addLog({ title: '微信分享成功', createBy, requestUri }).catch(() => undefined)
}
