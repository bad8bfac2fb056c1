import { dataAppConfigApi } from '@/api/core/dataappconfig'
import { dataAppInfoApi, type DataAppRecord, type PointQuery } from '@/api/core/dataappinfo'
import { readOption } from '@/components/server-form/option'
import type { ServicePoint } from '@/hybrid/html/core/servicePoint'
import { dataOf, succeeded } from '@/utils/request'
import { pointOf } from './points'

const app = 'sqsp_bmxx'

/** The others are places, which are kept by another app with fields of its own. */
export const isConvenient = ({ appCode }: Pick<ServicePoint, 'appCode'>) => appCode === app

const pointFrom = (record: DataAppRecord) =>
  isConvenient(record) ? pointOf(record, 'bmbt', 'dz') : pointOf(record, 'placeName', 'lng')

export async function convenientPoints(asked: PointQuery) {
  const reply = await dataAppInfoApi.fetchListMerge(asked)
  return { ...reply, data: succeeded(reply) ? reply.data.map(pointFrom) : null }
}

export interface Type {
  label: string
  value: string
  children?: Type[]
}

/** The kinds of points, each with those below it, as the app's form offers them. */
export async function typeTree() {
  const config = dataOf(await dataAppConfigApi.getObjByCode(app))
  return (readOption(config?.formConfig).column?.find(({ prop }) => prop === 'bmlx')?.dicData ?? []) as Type[]
}
