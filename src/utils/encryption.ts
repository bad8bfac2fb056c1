import { gcm } from '@noble/ciphers/aes.js'
import { bytesToHex, bytesToUtf8, hexToBytes, managedNonce, utf8ToBytes } from '@noble/ciphers/utils.js'

/** Every text gets a number of its own, so that equal passwords never look alike on their way. */
const cipher = managedNonce(gcm)

interface Enciphered<Fields> {
  data: Fields
  /** 16 characters. */
  key: string
  /** The fields to encipher. */
  param: (keyof Fields)[]
}

/** The key has 16 characters. */
export const encipher = (text: string, key: string) => bytesToHex(cipher(utf8ToBytes(key)).encrypt(utf8ToBytes(text)))

/** A copy of the record with the named fields enciphered, in the form that the authentication server reads. */
export function encryption<Fields extends object>({ data, key, param }: Enciphered<Fields>): Fields {
  return { ...data, ...Object.fromEntries(param.map((field) => [field, encipher(String(data[field]), key)])) }
}

/** Throws when the text was not enciphered with this key. */
export const decrypt = (text: string, key: string) => bytesToUtf8(cipher(utf8ToBytes(key)).decrypt(hexToBytes(text)))
