import { expiring } from '@/platform/storage'
import { followTypeSize } from '@/platform/typeSize'
import './page.css'

if (expiring.get('care')) document.documentElement.classList.add('care')
followTypeSize()

const notice = document.createElement('p')
notice.className = 'notice'
notice.setAttribute('role', 'status')
let timer: ReturnType<typeof setTimeout> | undefined

/** A short text over the page. */
export function tell(text: string, duration = 2000) {
  notice.textContent = text
  document.body.append(notice)
  clearTimeout(timer)
  timer = setTimeout(() => notice.remove(), duration)
}

/** The map fills what the rest of the page leaves. */
export function mapElement(): HTMLElement {
  const element = document.createElement('main')
  element.className = 'map'
  document.body.append(element)
  return element
}
