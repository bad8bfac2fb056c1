/**
 * Holds fixed choices for the demo pages; the two lists name their keys differently.
 */
export const sexes = [
  { dicCode: '1', dicName: '男' },
  { dicCode: '2', dicName: '女' },
]

export const countries = [
  { value: 'USA', name: '美国' },
  { value: 'CHN', name: '中国' },
  { value: 'BRA', name: '巴西' },
  { value: 'JPN', name: '日本' },
  { value: 'ENG', name: '英国' },
  { value: 'FRA', name: '法国' },
]
