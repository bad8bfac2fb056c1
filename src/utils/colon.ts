/** A label as it stands before its value: some were written with the one colon, some with the other. */
export const withColon = (label: string) => label.replace(/[:：]\s*$/, '：')

/** The same above its value. */
export const withoutColon = (label: string) => label.replace(/[:：]\s*$/, '')
