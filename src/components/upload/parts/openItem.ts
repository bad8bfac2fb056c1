import { masked, showToast } from '@/platform/feedback'
import { download, saveFile } from '@/platform/files'
import { viewImages } from '@/platform/imageViewer'
import { navigateTo } from '@/platform/pages'
import { viewer } from '@/utils/viewer'
import type { UploadItem } from './contract'
import { addressOf, kindOf } from './items'

/**
 * Shows one item: a picture among the others, a sound or video in the player, a document in the preview.
 * `localOf` answers where a file lies on the phone, if it does.
 */
export function openItem(item: UploadItem, all: UploadItem[], localOf: (address: string) => string | undefined) {
  const address = addressOf(item)
  const kind = kindOf(address)
  if (kind === 'play') viewer(address)
  else if (kind === 'archive') showToast('该类型不可查看')
  else if (kind !== 'image') void navigateTo(`/components/online-preview/online-preview?${address}`)
  else {
    const nearest = (picture: string) => localOf(picture) ?? picture
    const pictures = all.map(addressOf).filter((other) => kindOf(other) === 'image')
    void viewImages(pictures.map(nearest), nearest(address))
  }
}

export async function keepItem(item: UploadItem, name?: string) {
  try {
    const fetched = await masked(() => download(addressOf(item)), '下载中...')
    const file = name ? new File([fetched], name, { type: fetched.type }) : fetched
    await saveFile(file)
    showToast({ text: `文件下载已保存：${file.name}`, duration: 3000 })
  } catch {
    showToast('下载失败')
  }
}
