import { path, request } from '@/utils/request'

export const mobileConfigApi = {
  /** The switches that the server sets for this app, as JSON text. */
  getByAppId: (appId: string) =>
    request.get<{ mobileJsonConfig?: string } | null>(path`core/mobileconfig/getByAppId/${appId}`, undefined, {
      isPrompt: false,
      load: false,
    }),
}
