import type { PagePath } from '@/config/pageTable'
import { navTo } from '@/core/navigation'
import type { ApiResponse } from '@/utils/request'
import type { PageButton, RecordButton } from './press'

/**
 * The buttons that most registers have:
 *
 *     list:  buttons: [opens('修改', 'views/…/schoolEdit'), deletes(schoolApi.delObj, '确认删除该学校?')]
 *     page:  <recordForm :rows :load :buttons="[saves(schoolApi.putObj)]" />
 */
type Id = string | number
type Stored = { id: Id }

/** Opens a page for the record; its query is the id unless told otherwise. */
export const opens = <Row extends Stored>(
  text: string,
  page: PagePath,
  query: (row: Row) => object = ({ id }) => ({ id }),
): RecordButton<Row> => ({ text, run: (row) => navTo(page, query(row)) })

export const deletes = <Row extends Stored>(
  call: (id: Id) => Promise<ApiResponse>,
  ask: string,
  done?: string,
): RecordButton<Row> => ({ text: '删除', type: 'danger', ask, done, call: ({ id }) => call(id) })

/** Leads back to the list as soon as the record is stored. */
export const saves = <Row extends object>(
  call: (row: Row, before: Row) => Promise<ApiResponse>,
  done = '操作成功',
): PageButton<Row> => ({ text: '保存', call, done, pause: 0 })
