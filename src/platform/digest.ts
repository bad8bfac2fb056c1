/*
 * Hashes a file in pieces, so that a large one needn't be in memory whole.
 */
import { md5 as algorithm } from '@noble/hashes/legacy.js'
import { bytesToHex } from '@noble/hashes/utils.js'

const chunk = 4 * 1024 * 1024

/** MD5 digest of a file in lower-case hexadecimal. */
export async function md5(file: Blob): Promise<string> {
  const digest = algorithm.create()
  // 10 MiB go in as 4, 4 and 2, in order; `slice` stops at the end.
  for (let from = 0; from < file.size; from += chunk) {
    digest.update(new Uint8Array(await file.slice(from, from + chunk).arrayBuffer()))
  }
  return bytesToHex(digest.digest())
}
