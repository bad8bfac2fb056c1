import { showToast } from './feedback'
import { phone } from './phone'

export type MediaSource = 'camera' | 'album'

export interface MediaChoice {
  kind: 'image' | 'video' | 'any'
  /** Left out, the phone offers what it has. */
  source?: MediaSource
  /** The most files. */
  count?: number
  /** The camera that a recording starts with. */
  camera?: 'back' | 'front'
  /** Seconds of a video. */
  maxDuration?: number
}

declare module './phone' {
  interface Phone {
    /** Answers the chosen files, none when the user changed their mind. */
    chooseMedia?: (choice: MediaChoice) => Promise<File[]>
  }
}

const accepted = { image: 'image/*', video: 'video/*', any: '' }

const endings: Record<string, string> = { quicktime: 'mov', '3gpp': '3gp' }

/** Some phones call a photo "image", or by a number: without an ending nothing tells later that it is one. */
function named(file: File) {
  const kind = /^(?:image|video)\/(\w+)$/.exec(file.type)?.[1]
  if (!kind || /\.(3gp|[a-z]\w+)$/i.test(file.name)) return file
  const { name, type, lastModified } = file
  return new File([file], `${name}.${endings[kind] ?? kind}`, { type, lastModified })
}

let choosing = false
/** Whether the camera or the album lies over the app. */
export const isChoosing = () => choosing
const endChoice = () => void (choosing = false)

/** A photo, a video or any file from the camera, the album or the phone's files. */
export async function chooseMedia(choice: MediaChoice): Promise<File[]> {
  const { count = 1 } = choice
  choosing = true
  // Some browsers don't tell that nothing was chosen; whoever touches the app has come back.
  addEventListener('pointerdown', endChoice, { once: true, capture: true })
  const files = await (phone('chooseMedia') ?? chooseWithInput)(choice).finally(endChoice)
  // Browsers let the user choose any number.
  if (files.length > count) showToast({ text: `一次最多添加${count}个，其余的没有添加`, duration: 3000 })
  return files.slice(0, count).map(named)
}

function chooseWithInput({ kind, source, count = 1, camera = 'back' }: MediaChoice): Promise<File[]> {
  const input = document.createElement('input')
  input.type = 'file'
  input.accept = accepted[kind]
  input.multiple = count > 1 && source !== 'camera'
  input.hidden = true
  if (source === 'camera') input.setAttribute('capture', camera === 'front' ? 'user' : 'environment')
  // Some browsers forget an input that is not on the page before the user has chosen.
  document.body.append(input)
  return new Promise((resolve) => {
    const end = () => {
      input.remove()
      resolve([...(input.files ?? [])])
    }
    input.addEventListener('change', end)
    input.addEventListener('cancel', end)
    input.click()
  })
}
