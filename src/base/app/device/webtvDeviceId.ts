import { persistentId } from '../../host/stored/persistentId'

/** A stored random id for a television, used if `deviceInfo.getUniqueId` provides none. */
export const getWebtvDeviceId = (): string => persistentId('quenvik_webtv_device_id', generateDeviceId)

/** Doesn't use `crypto.randomUUID`, which needs a secure context. */
export const generateDeviceId = (): string => formatUuid(crypto.getRandomValues(new Uint8Array(16)))

export function formatUuid(bytes: Uint8Array): string {
  bytes[6] = (bytes[6]! & 0x0f) | 0x40
  bytes[8] = (bytes[8]! & 0x3f) | 0x80
  const digits = Array.from(bytes, byte => byte.toString(16).padStart(2, '0')).join('')
  return digits.replace(/^(.{8})(.{4})(.{4})(.{4})/, '$1-$2-$3-$4-')
}
