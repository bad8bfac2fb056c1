import { notaryApi } from '@/api/cityservice/legalservicenotarization'
import type { Draft } from './step'

/** The matter of an application, asked for where it isn't there yet. */
export const loadMatter = async (application: Draft) => {
  const { matter, notarizationMatter: id } = application
  if (matter?.id === id && matter) return { code: 0, data: matter }
  return id ? notaryApi.getMatterObj(id) : { code: 0, data: null }
}
