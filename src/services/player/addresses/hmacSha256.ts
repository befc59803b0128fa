// HMAC-SHA256 in JavaScript. Browsers offer `crypto.subtle` only in a secure context, but a television may load the
// application over HTTP.
import { hmac } from '@noble/hashes/hmac.js'
import { sha256 } from '@noble/hashes/sha2.js'
import { bytesToHex, utf8ToBytes } from '@noble/hashes/utils.js'

export const hmacSha256 = (key: string, text: string): string =>
  bytesToHex(hmac(sha256, utf8ToBytes(key), utf8ToBytes(text)))
