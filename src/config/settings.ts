import { clientCredentials, passwordKey, samplePassword } from './standIn'

/**
 * What a deployment may set in `settings.js`, with the values of the stand-in server as defaults.
 * It plays several servers under one address, each behind a prefix of its own.
 */
const { protocol, host } = location

export const settings = {
  /** The app's name, in bars, the browser's tab and messages. */
  name: 'Velmora',
  /** Other colours than orange: of lines and icons, below white text, of text, and behind it. */
  colours: undefined as Record<'theme' | 'theme-fill' | 'theme-deep' | 'theme-soft', string> | undefined,
  appid: 'VELMORA2700001',
  apiMode: `${protocol}//`,
  apiUrl: `${host}/api`,
  webUrl: `${protocol}//${host}/web`,
  /** Where shared links to pages of the app lead. */
  h5Url: `${protocol}//${host}/web`,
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
  /** Those that lists of points offer, by their departments; the third is chosen for whoever belongs to none. */
  districts: [
    { id: 2, name: '澜川市' },
    { id: 4, name: '东岭区' },
    { id: 3, name: '湖滨区' },
    { id: 5, name: '青禾县' },
  ],
  volunteerServer: `${protocol}//${host}/api`,
  /** These two convert coordinates; the script, where a deployment gives its address with the key, draws a map. */
  baiduMapScript: '',
  baiduServer: `${protocol}//${host}/tiles`,
  baiduKey: '',
  amapServer: `${protocol}//${host}/tiles`,
  amapKey: '',
  /** The media server of video meetings, which the phone's own module calls. */
  meetingHost: host,
  /** For video rooms that name none: the usual ones, and the workrooms of the court. */
  roomPassword: '482957',
  workroomPassword: 'k7305926',
  /** The room in which the command staff of a district meets. */
  districtRooms: { 澜川市: 10470, 湖滨区: 10471, 东岭区: 10472, 青禾县: 10473 } as Record<string, number>,
  /** Where a video reception is agreed. */
  receptionPhones: {
    court: '0475-8231801',
    petitions: '0475-8231802',
    mediator: '0475-8231803',
    lawyer: '0475-8231804',
    psychologist: '0475-8231805',
    police: '0475-8231806',
  },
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

interface PlaceServer {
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
