import { path, request } from '@/utils/request'

/** Public system parameters, by key. */
export const paramApi = {
  getObj: (key: string) => request.get<string>(path`admin/param/publicValue/${key}`),
}
