/*
 * Takes a photo, uploads it and then enters its address in the user's account, all behind one
 * waiting mask. Without a photo nothing happens.
 */
import { userApi } from '@/api/admin/user'
import { changesIdentity } from '@/core/identity'
import { masked, showModal, showToast } from '@/platform/feedback'
import { useOrDone } from '@/utils/orDone'
import { dataOf, type RequestFailure, succeeded } from '@/utils/request'
import { takePhoto } from '@/utils/takePhoto'
import { uploadFile } from '@/utils/uploadFile'

/** Shows the chosen picture as soon as it is stored. */
export async function changeAvatar(show: (avatar: string) => void) {
  const photo = await takePhoto()
  if (!photo) return
  const orDone = useOrDone()
  async function store(photo: File) {
    const { url: avatar } = dataOf(await uploadFile(photo))
    show(avatar)
    // Compares with what the server has on record, so the answer doesn't depend on the reply to
    // the edit.
    const isStored = async () => dataOf(await userApi.info()).sysUser.avatar === avatar
    const call = orDone(userApi.editavatar({ avatar }), isStored)
    const reply = await changesIdentity(call, {}, { avatar }).catch(() => undefined)
    showToast({ text: succeeded(reply) ? '头像修改成功！' : '头像修改失败！', duration: 2000 })
  }
  // A failed upload ends here with its own message; a failed edit has already become the toast in
  // `store`.
  await masked(() => store(photo), '头像上传中,请稍后').catch(({ errMsg }: RequestFailure) => {
    if (errMsg) void showModal({ title: '提示', content: errMsg, showCancel: false })
  })
}
