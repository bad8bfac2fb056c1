import { dataAppInfoApi } from '@/api/core/dataappinfo'
import { type Asked, pointOf } from './points'

/**
 * The records of any data app that has a field for a place. The query of its list names the app and the fields of title
 * and place; every further key is a field that is shown, its value what stands before it.
 */
export function appPoints(query: Readonly<Record<string, string>>) {
  const {
    appCode,
    tapName = '',
    titleName = 'name',
    addressName = 'dz',
    deptIdAll,
    goLng,
    goLat,
    goId,
    ...shown
  } = query
  return {
    name: tapName,
    columns: Object.entries(shown).map(([column, label]) => ({ column, label })),
    deptIdAll,
    async load(asked: Asked) {
      const { data, ...reply } = await dataAppInfoApi.fetchListNm({ ...asked, appCode, current: 1, size: 1000 })
      return { ...reply, data: data?.records.map((record) => pointOf(record, titleName, addressName)) ?? null }
    },
  }
}
