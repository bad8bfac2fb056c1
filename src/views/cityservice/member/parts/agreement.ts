/** Of forms that only those may send who accept the documents. */
export interface Agreeing {
  agreed?: boolean
}
export const disagrees = ({ agreed }: Agreeing) => (agreed ? undefined : '请先勾选用户协议和隐私政策')
export const agreement = [{ heading: '' }, { label: '', prop: 'agreed' as const }]
