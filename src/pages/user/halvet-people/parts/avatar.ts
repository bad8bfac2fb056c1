import { userApi } from '@/api/admin/user'
import { changesIdentity } from '@/core/identity'
import { hideLoading, showLoading, showModal, showToast } from '@/platform/feedback'
import { type RequestFailure, succeeded } from '@/utils/request'
import { takePhoto } from '@/utils/takePhoto'
import { uploadFile } from '@/utils/uploadFile'

/** Shows the chosen picture as soon as it is stored. */
export async function changeAvatar(show: (avatar: string) => void) {
  const photo = await takePhoto()
  if (!photo) return
  showLoading('头像上传中,请稍后')
  try {
    const sent = await uploadFile(photo)
    if (!succeeded(sent)) throw { errMsg: sent.msg } satisfies RequestFailure
    show(sent.data.url)
    const reply = await changesIdentity(userApi.editavatar({ avatar: sent.data.url })).catch(() => undefined)
    showToast({ text: succeeded(reply) ? '头像修改成功！' : '头像修改失败！', duration: 2000 })
  } catch (failure) {
    const { errMsg } = failure as RequestFailure
    if (errMsg) void showModal({ title: '提示', content: errMsg, showCancel: false })
  } finally {
    hideLoading()
  }
}
