import { clientCredentials, passwordKey, samplePassword } from './standIn'

/**
 * What a deployment may set in `settings.js`, with the values of the stand-in server as defaults.
 * It plays several servers under one address, each behind a prefix of its own.
 */
const { protocol, host } = location

export const settings = {
  appid: 'VELMORA2700001',
  apiMode: `${protocol}//`,
  apiUrl: `${host}/api`,
  webUrl: `${protocol}//${host}/web`,
  platform: 'halvet',
  terminal: 'people' as 'people' | 'work',
  platformSub: 'qesk',
  tenantId: 1 as number | '',
  route: '',
  watermark: false,
  wxLogin: false,
  h5config: false,
  /** Default map centre, degrees. */
  longitude: '121.000000',
  latitude: '43.000000',
  /** First two digits of the province that the division pickers name first. */
  homeProvince: '15',
  /** OAuth client id and secret as Base64 text. */
  clientCredentials,
  /** The authentication server's key of the password field. */
  passwordKey,
  /** The password that the server gives an account registered without one. */
  defaultRegisterPassword: samplePassword,
  /** Where the document preview server reaches the file service. */
  fileServerBase: `${protocol}//${host}/api`,
  /** Map pictures in degrees (EPSG:4326), one address for each layer, the lowest first. */
  mapTiles: [`${protocol}//${host}/tiles/{z}/{x}/{y}.svg`],
  /** Finds addresses, points and administrative divisions for the map pages. */
  mapServer: `${protocol}//${host}/tiles`,
  mapKey: '',
  /** Nearby places and suggestions for the address picker. */
  placesServer: `${protocol}//${host}/tiles`,
  placesKey: '',
  /** The deployment's own city or county, as the map services name it. */
  county: '澜川市',
  volunteerServer: `${protocol}//${host}/api`,
  /** These two convert coordinates; the script, where a deployment gives its address with the key, draws a map. */
  baiduMapScript: '',
  baiduServer: `${protocol}//${host}/tiles`,
  baiduKey: '',
  amapServer: `${protocol}//${host}/tiles`,
  amapKey: '',
  /** Where notary certificates are collected. */
  notaryOffice: { phone: '0475-8230011', email: 'gongzheng@velmora.example', address: '湖滨区人民路12号公证处一楼' },
  /** Server paths of the two forms for legal aid, the application and the proof of means; `dev` has those of test builds. */
  legalAidForms: {
    dev: ['/admin/sys-file/local/yuanzhushenqing.docx', '/admin/sys-file/local/jingjizhuangkuang.docx'],
    pro: ['/admin/sys-file/local/yuanzhushenqing.docx', '/admin/sys-file/local/jingjizhuangkuang.docx'],
  },
  /** Host of the links that places carry as QR codes. */
  placeCodeHost: 'places.velmora.example',
  /** The server that knows the places. Its service accounts belong in the settings of the staff terminal alone. */
  placeServer: undefined as PlaceServer | undefined,
  ...window.velmoraSettings,
}

export interface PlaceServer {
  url: string
  accounts: string[]
  password: string
  /** Where they differ from those of the main server. */
  clientCredentials?: string
  passwordKey?: string
}

declare global {
  interface Window {
    velmoraSettings?: Record<string, unknown>
  }
}
