// Caches the presigned URLs of a viewer's documents.
import { isServiceTimeKnown, serviceTimeMs, syncServiceTime } from '../../../base/app/clocks/serviceClock'
import { ALL_PROFILES_FILE } from '../documents/fileNames'

const PRESIGNED_REFRESH_MARGIN_MS = 300_000
const PRESIGNED_FALLBACK_TTL_MS = 300_000

export type StorageAction = 'get' | 'put'

type Pair = Record<StorageAction, string> & { usableUntil: number; hasServiceTime: boolean }

const pairs = new Map<string, Pair>()
const keyOf = (owner: string, fileName: string) => `${owner}::${fileName}`

export const isPresignedCacheEligible = (fileName: string) =>
  fileName === ALL_PROFILES_FILE || /^profile_.+\.json$/.test(fileName)

export function setPresignedPair(owner: string, fileName: string, get: string, put: string): void {
  const signed = validityOf(get) ?? validityOf(put)
  if (signed) syncServiceTime(signed.from)
  const expiry = signed?.until
  const usableUntil =
    expiry === undefined ? serviceTimeMs() + PRESIGNED_FALLBACK_TTL_MS : expiry - PRESIGNED_REFRESH_MARGIN_MS
  pairs.set(keyOf(owner, fileName), { get, put, usableUntil, hasServiceTime: signed !== undefined })
}

export function getCachedPresignedUrl(owner: string, fileName: string, action: StorageAction): string | undefined {
  const pair = pairs.get(keyOf(owner, fileName))
  // After the device's clock has jumped, new URLs are requested if their signatures reveal the service's time.
  if (!pair || (pair.hasServiceTime && !isServiceTimeKnown())) return undefined
  return serviceTimeMs() < pair.usableUntil ? pair[action] : undefined
}

export const dropPresignedPair = (owner: string, fileName: string): void => void pairs.delete(keyOf(owner, fileName))

/** Without an owner, the URLs of all accounts are removed. */
export function clearPresignedCache(owner?: string): void {
  for (const key of pairs.keys()) if (!owner || key.startsWith(keyOf(owner, ''))) pairs.delete(key)
}

/** When the URL was signed and when it expires, in unix milliseconds. */
function validityOf(url: string): { from: number; until: number } | undefined {
  const date = /[?&]X-Amz-Date=(\d{4})(\d\d)(\d\d)T(\d\d)(\d\d)(\d\d)Z/.exec(url)
  const seconds = /[?&]X-Amz-Expires=(\d+)/.exec(url)?.[1]
  if (!date || !seconds) return undefined
  const [, year, month, day, hour, minute, second] = date
  const from = Date.parse(`${year}-${month}-${day}T${hour}:${minute}:${second}Z`)
  return { from, until: from + Number(seconds) * 1000 }
}
