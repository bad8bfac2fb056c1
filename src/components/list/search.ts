export interface SearchDef {
  /** The key under which the value is reported. */
  type: string
  name: string
  searchType: 'input' | 'date' | 'datetime' | 'select' | 'dicselect' | 'picker'
  placeholder?: string
  /** "select": {label, value}; "picker": the entries of the first wheel and those of the second. */
  option?: readonly object[]
  /** "dicselect": the name of the dictionary. */
  dictType?: string
  /** "picker": the fields of an entry that hold its text and its value. */
  label?: string
  value?: string
  /** "picker": for each entry of the first wheel those of the second. */
  columnData?: readonly (readonly object[])[]
}

export interface SearchParams {
  /** What the bar itself searches for. */
  mainParams: { name: string; type: string }
  search: readonly SearchDef[]
}
