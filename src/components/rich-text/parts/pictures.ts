import type { Editor } from '@tiptap/vue-3'
import { computed, ref, type ShallowRef } from 'vue'
import { hideLoading, showActionSheet, showLoading, showModal } from '@/platform/feedback'
import { chooseMedia } from '@/platform/media'
import { compressPhoto } from '@/platform/photo'
import { succeeded } from '@/utils/request'
import { fileAddress, uploadFile, type UploadOptions } from '@/utils/uploadFile'

const most = 9

export interface PictureStore extends Pick<UploadOptions, 'url' | 'name' | 'headers'> {
  /** Comes before the server path of a stored picture. */
  base?: string
}

/** Puts pictures from the camera or the album where the cursor stands, one after another in the chosen order. */
export function usePictures(editor: ShallowRef<Editor | undefined>, { base, ...store }: PictureStore) {
  const waiting = ref(0)

  async function insert(picture: File) {
    const reply = await uploadFile(await compressPhoto(picture), store)
    if (!succeeded(reply)) throw new Error(reply.msg)
    const src = base === undefined ? fileAddress(reply.data.url) : base + reply.data.url
    const cursor = editor.value!.state.selection.to
    editor.value!.commands.insertContentAt(cursor, { type: 'image', attrs: { src, alt: '图片' } })
  }

  async function upload(pictures: File[]) {
    const failed: File[] = []
    waiting.value += pictures.length
    showLoading('正在上传中...', false)
    for (const picture of pictures) {
      if (editor.value?.isDestroyed) break
      await insert(picture).then(hideLoading, () => failed.push(picture))
      waiting.value--
    }
    hideLoading()
    if (!failed.length || editor.value?.isDestroyed) return
    const answer = await showModal({
      title: '提示',
      content: `${failed.length}张图片上传失败`,
      confirmText: '重新上传',
      cancelText: '放弃',
    })
    if (answer.confirm) await upload(failed)
  }

  async function choose() {
    // The tools leave the keyboard open, which would cover the question.
    editor.value?.commands.blur()
    const source = (['camera', 'album'] as const)[await showActionSheet(['拍照', '从手机相册选择'])]
    if (!source) return
    const pictures = await chooseMedia({ kind: 'image', source, count: most })
    if (pictures.length) await upload(pictures)
  }

  return { choose, uploading: computed(() => waiting.value > 0) }
}
