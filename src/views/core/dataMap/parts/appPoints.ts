import { dataAppInfoApi, type DataAppRecord } from '@/api/core/dataappinfo'
import { fieldText } from '@/components/data-app/dataApp'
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
  const columns = Object.entries(shown).map(([column, label]) => ({ column, label }))
  function read(record: DataAppRecord) {
    const point = pointOf(record, titleName, addressName)
    return { ...point, ...Object.fromEntries(columns.map(({ column }) => [column, fieldText(point[column] || '')])) }
  }
  return {
    name: tapName,
    columns,
    deptIdAll,
    async load(asked: Asked) {
      const { data, ...reply } = await dataAppInfoApi.fetchListNm({ ...asked, appCode, current: 1, size: 1000 })
      return { ...reply, data: data?.records.map(read) ?? null }
    },
  }
}
