import { states } from '@/components/page/states'

const names: Parameters<typeof states>[1] = {
  办理中: ['办理中', 'primary'],
  挂起中: ['挂起中', 'warning'],
  已办结: ['已办结', 'success'],
  已撤销: ['已撤销', 'danger'],
}

/** The state of a workflow's instance, and the same as the events tell it. */
export const instance = states('ywState', names)
export const eventInstance = states('mainType', names)
