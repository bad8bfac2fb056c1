import type { Figure, Target } from '@/components/board/board'

/** Of a rate nothing is shown as long as it is 0. */
export const rate = <Row extends object>(label: string, value: string & keyof Row): Figure<Row> => ({
  label,
  value: (row) => (Number(row[value]) ? `${String(row[value])}%` : ''),
})

/** The calls after which people were not satisfied with a department. */
export const dissatisfied = ({ id }: { id?: number }): Target | undefined =>
  id ? ['views/cityservice/satisfaction/dataPage', { dataType: '不满意', dataId: id }] : undefined
