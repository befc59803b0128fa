// The signed form that opens the provider's own sign-in page.
import { hmac } from '@noble/hashes/hmac.js'
import { sha512 } from '@noble/hashes/sha2.js'
import { bytesToHex, utf8ToBytes } from '@noble/hashes/utils.js'
import type { EvergentConfig } from '../../../services/account/signInMethods/providerRequests'

type Device = { uniqueId: string; name: string }

export function partnerFormFields({ callbackUrl = '', salt = '' }: EvergentConfig, { uniqueId, name }: Device) {
  const returnUrl = `${callbackUrl}/evergent`
  const signed = [
    'responseType=code',
    `returnUrl=${encodeURIComponent(returnUrl)}`,
    'deviceType=android',
    `deviceId=${encodeURIComponent(uniqueId)}`,
    `deviceName=${encodeURIComponent(name)}`,
    `deviceNo=${uniqueId}`,
  ].join('&')
  return {
    responseType: 'code',
    returnUrl,
    deviceType: 'android',
    deviceId: uniqueId,
    deviceName: name,
    deviceNo: uniqueId,
    signature: bytesToHex(hmac(sha512, utf8ToBytes(salt), utf8ToBytes(signed))),
  }
}
