import { showActionSheet, showModal } from '@/platform/feedback'
import { openApp } from '@/platform/outside'
import { systemName } from '@/platform/runtime'
import { transformGdJwt, transformWGSGCJ } from '@/utils/coordTransform'
import type { RequestFailure } from '@/utils/request'
import { waitFor } from '@/utils/waitFor'

/** Another app speaks GCJ-02. Phones of one kind ask the map service; where it fails, the formula serves as well. */
async function converted(lng: string, lat: string) {
  const asked = systemName() === 'Android' ? transformGdJwt(lng, lat) : undefined
  const reply = await asked?.catch((failure: RequestFailure) => void (failure.told = true))
  if (reply && String(reply.status) === '1') return reply.locations.split(',')
  const point = transformWGSGCJ(lat, lng)
  return [point.lon, point.lat]
}

async function open(link: string) {
  if (!(await openApp(link))) void showModal({ content: '本机未安装该地图APP', showCancel: false })
}

const apps = ['腾讯地图', '百度地图', '高德地图']

/** Offers the phone's map apps and opens the chosen one at a point, in WGS-84. */
export async function openMapApp(lng: string, lat: string, address: string) {
  const app = apps[await showActionSheet(apps, '选择地图应用')]
  const title = encodeURIComponent(address)
  const [system, scheme] = systemName() === 'Android' ? ['andr', 'androidamap'] : ['ios', 'iosamap']
  if (app === '百度地图')
    return open(
      `baidumap://map/marker?location=${lat},${lng}&title=${title}&content=${title}&coord_type=wgs84&src=${system}.baidu.openAPIdemo`,
    )
  if (!app) return
  const point = await waitFor(converted(lng, lat))
  if (!point) return
  const [x, y] = point
  if (app === '腾讯地图') return open(`qqmap://map/geocoder?coord=${y},${x}&referer=xxx`)
  return open(`${scheme}://viewMap?sourceApplication=appname&poiname=${title}&lat=${y}&lon=${x}&dev=0`)
}
