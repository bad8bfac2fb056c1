import { serverUrl } from '@/config'
import { entriesOf, parse } from './mediaPath'

/** Where a picture named by a record is fetched: stored files lie on the server, pictures under /static/ in the app. */
export const pictureAddress = (path: string) => (/^(http|\/static\/)/.test(path) ? path : serverUrl + path)

/** The server makes stored pictures smaller: a page that shows many whole ones runs out of memory. */
const reduced = (size: string) => (address: string) =>
  address.startsWith(`${serverUrl}/`) ? `${address}?${size}` : address
export const thumbnailAddress = reduced('w=200&h=200')
/** For one across the whole width; some servers send it as it is. */
export const wideAddress = reduced('s=0.6')

/** The first picture of a field that holds attachments. */
export function firstPicture(value: unknown) {
  const first = entriesOf(value)
    .map(parse)
    .find(({ type }) => type !== 'video')
  return first ? pictureAddress(first.path) : '/static/images/nopic.png'
}
