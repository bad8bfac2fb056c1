import { cbc } from '@noble/ciphers/aes.js'

const bytes = (text: string) => new TextEncoder().encode(text)
const toBase64 = (data: Uint8Array) => btoa(String.fromCharCode(...data))
const fromBase64 = (text: string) => Uint8Array.from(atob(text), (char) => char.charCodeAt(0))

interface Ciphered<Record> {
  data: Record
  /** 16 characters. */
  key: string
  /** The fields to encipher. */
  param: (keyof Record)[]
}

/** A copy of the record with the named fields enciphered, in the form that the authentication server reads. */
export function encryption<Record extends object>({ data, key, param }: Ciphered<Record>): Record {
  const fields = param.map((field) => [
    field,
    toBase64(cbc(bytes(key), bytes(key)).encrypt(bytes(String(data[field])))),
  ])
  return { ...data, ...Object.fromEntries(fields) }
}

export function decrypt(text: string, key: string): string {
  return new TextDecoder().decode(cbc(bytes(key), bytes(key)).decrypt(fromBase64(text)))
}
