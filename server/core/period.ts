/** Whether a time lies before the end of a day, or of a minute, whichever was chosen. */
export const isBy = (time: string, last: string) => time.slice(0, Math.min(last.length, 16)) <= last.slice(0, 16)

/** The filters "from" and "to" of a table, over a field that holds a time. */
export const period = <Row extends object>(from: string, to: string, field: keyof Row) => ({
  [from]: (row: Row, first: string) => String(row[field] ?? '') >= first,
  [to]: (row: Row, last: string) => !!row[field] && isBy(String(row[field]), last),
})
