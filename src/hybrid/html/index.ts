/*
 * Uploads one file for the app. The app calls `choose` with a request, the user's pick starts
 * `send`, and the server's reply or a cancellation is posted back. The function is offered before
 * the ready message goes out, so a call that follows it finds a listener. A failed upload posts
 * nothing: its reason is shown and the user may choose again.
 */
import { readReply } from '@/utils/fileReply'
import { postFile } from '@/utils/postFile'
import { succeeded } from '@/utils/request/succeeded'
import type { RequestFailure } from '@/utils/request/types'
import { offer, post } from './core/bridge'
import './core/page'
import './index.css'

/** Lies over a page, lets the user choose one file and sends it where the page asks for. */
export interface FileRequest {
  url: string
  header?: Record<string, string>
  formData: Record<string, string>
  /** The file's field. */
  key: string
}

/** `id` is the reply's text; nothing at all when the user gave up. */
export type FileAnswer = { fileName: string; id: string } | { cancelled: true }

const find = <Name extends keyof HTMLElementTagNameMap>(name: Name, style = '') =>
  document.querySelector<HTMLElementTagNameMap[Name]>(name + style)!
const input = find('input')
const text = find('p')
const progress = find('progress')
const choose = find('button', '.choose')

const answer = (value: FileAnswer) => post(value)

async function send(file: File, { url, header, formData, key }: FileRequest) {
  text.className = ''
  text.textContent = file.name
  choose.disabled = true
  progress.hidden = false
  try {
    const onProgress = (percent: number) => (progress.value = percent)
    const sent = await postFile(file, { url, headers: header, formData, name: key, onProgress })
    const reply = readReply(sent)
    // A reply that reports failure is thrown, so it takes the same path as an upload that broke
    // off.
    if (!succeeded(reply)) throw { errMsg: reply.msg } satisfies RequestFailure
    answer({ fileName: file.name, id: sent.data })
  } catch (failure) {
    text.className = 'failed'
    // An error without `errMsg`, such as one from reading the reply, gets the general text.
    text.textContent = (failure as RequestFailure).errMsg || '上传失败'
    choose.textContent = '重新选择'
  } finally {
    choose.disabled = false
    progress.hidden = true
  }
}

offer({
  choose: (request: FileRequest) => {
    // Assigning `onchange` replaces the handler of an earlier request, so a file goes to the
    // latest one only.
    input.onchange = () => input.files?.[0] && void send(input.files[0], request)
  },
})
choose.onclick = () => {
  // Without emptying the field, picking the same file again after a failure would fire no change
  // event.
  input.value = ''
  input.click()
}
find('button', '.cancel').onclick = () => answer({ cancelled: true })
post({ action: 'onReady' })
