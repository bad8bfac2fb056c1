import { appId, pushClientId, versionName } from '@/platform/runtime'
import { request } from '@/utils/request'

export interface PushClient {
  appid: string
  clientid: string
  version: string
}

/** Tells the server where the signed-in user's push messages go. */
const clientRegister = (client: PushClient) =>
  request.post('core/mobileclient', client, { isPrompt: false, load: false })

/** The same for this phone as it is. A browser has no such address, and the phone's must stay known. */
export async function registerThisPhone() {
  const clientid = pushClientId()
  if (clientid) await clientRegister({ appid: appId(), clientid, version: versionName() })
}
