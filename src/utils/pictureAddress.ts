import { serverUrl } from '@/config'

/** Where a picture named by a record is fetched: stored files lie on the server, pictures under /static/ in the app. */
export const pictureAddress = (path: string) => (/^(http|\/static\/)/.test(path) ? path : serverUrl + path)
