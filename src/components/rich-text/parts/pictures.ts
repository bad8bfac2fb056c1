import type { Editor } from '@tiptap/vue-3'
import { computed, ref, type ShallowRef } from 'vue'
import { hideLoading, showActionSheet, showLoading, showModal } from '@/platform/feedback'
import { chooseMedia } from '@/platform/media'
import { compressPhoto } from '@/platform/photo'
import { type Added, useAdded } from '@/utils/addedFiles'
import { succeeded } from '@/utils/request'
import { fileAddress, uploadFile, type UploadOptions } from '@/utils/uploadFile'

const most = 9

export interface PictureStore extends Pick<UploadOptions, 'url' | 'name' | 'headers'> {
  /** Comes before the server path of a stored picture. */
  base?: string
  /** Under this name the phone keeps those that are still on their way. */
  field?: string
  /** Puts the text with its pictures into the record. */
  keep: () => void
}

/** Puts pictures from the camera or the album where the cursor stands, one after another in the chosen order. */
export function usePictures(editor: ShallowRef<Editor | undefined>, { base, field, keep, ...store }: PictureStore) {
  const waiting = ref(0)

  async function insert({ file, letGo }: Added) {
    const reply = await uploadFile(await compressPhoto(file), store)
    if (!succeeded(reply)) throw new Error(reply.msg)
    const src = base === undefined ? fileAddress(reply.data.url) : base + reply.data.url
    const cursor = editor.value!.state.selection.to
    editor.value!.commands.insertContentAt(cursor, { type: 'image', attrs: { src, alt: '图片' } })
    keep()
    letGo?.()
  }

  async function upload(pictures: Added[]) {
    const failed: Added[] = []
    waiting.value += pictures.length
    showLoading('正在上传中...', false)
    for (const picture of pictures) {
      if (editor.value?.isDestroyed) break
      await insert(picture).catch(() => failed.push(picture))
      waiting.value--
    }
    hideLoading()
    if (editor.value?.isDestroyed) return pictures.forEach(({ letGo }) => letGo?.())
    if (!failed.length) return
    const answer = await showModal({
      title: '提示',
      content: `${failed.length}张图片上传失败`,
      confirmText: '重新上传',
      cancelText: '放弃',
    })
    if (answer.confirm) await upload(failed)
    else failed.forEach(({ letGo }) => letGo?.())
  }

  async function choose() {
    // The tools leave the keyboard open, which would cover the question.
    editor.value?.commands.blur()
    const source = (['camera', 'album'] as const)[await showActionSheet(['拍照', '从手机相册选择'])]
    if (!source) return
    const pictures = await chooseMedia({ kind: 'image', source, count: most })
    if (pictures.length) await upload(pictures.map((file) => kept(file)))
  }

  const kept = useAdded(
    () => field,
    (left) => {
      editor.value!.commands.setTextSelection(editor.value!.state.doc.content.size)
      return upload(left)
    },
  )

  return { choose, uploading: computed(() => waiting.value > 0) }
}
