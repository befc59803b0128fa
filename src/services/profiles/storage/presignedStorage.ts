// Storage behind the operator's backend: the auth API returns a presigned URL for each file, and the proxy forwards the
// request to it.

import { getGlobals } from '../../../base/app/deployment/globals'
import { fetchWithTimeout } from '../../../base/app/requests/fetchWithTimeout'
import { toHttpError, toUnexpectedBodyError } from '../../../base/app/requests/serviceResponse'
import { appStore } from '../../../base/app/stores/appStore'
import { isPlainObject } from '../../../base/schemas/values'
import {
  dropPresignedPair,
  getCachedPresignedUrl,
  isPresignedCacheEligible,
  type StorageAction,
  setPresignedPair,
} from './presignedCache'
import type { SignedStorage } from './signedRequest'

function getProfilesConfig() {
  const bucket = appStore.getState().application.storage?.profiles
  return Array.isArray(bucket) ? undefined : bucket
}

export function hasPresignedUrlConfig(): boolean {
  const bucket = getProfilesConfig()
  return Boolean(bucket?.bucketName && bucket.region)
}

/** Signs requests that read a file, or write it when there is a body. */
export const presignedStorage: SignedStorage = {
  name: 'Presigned',
  async sign(fileName, owner, body) {
    const url = await resolvePresignedUrl(body === undefined ? 'get' : 'put', fileName, owner)
    const options = body === undefined ? { cache: 'no-cache' as const } : { method: 'PUT', body }
    return [`${getGlobals().ProxyUrl}?url=${encodeURIComponent(url)}`, options]
  },
  // Removes the cached URL, which may have expired, so that the next attempt requests a new one.
  async renewSignature(fileName, owner) {
    dropPresignedPair(owner, fileName)
    return true
  },
}

async function resolvePresignedUrl(action: StorageAction, fileName: string, username: string): Promise<string> {
  if (!isPresignedCacheEligible(fileName)) {
    const urlOf = await requestPresignedUrls('presigned-url', 'Presigned URL request', { action, fileName, username })
    return urlOf('url')
  }
  const cached = getCachedPresignedUrl(username, fileName, action)
  if (cached) return cached
  const urlOf = await requestPresignedUrls('presigned-url-pair', 'Presigned URL pair request', { fileName, username })
  setPresignedPair(username, fileName, urlOf('get'), urlOf('put'))
  return urlOf(action)
}

/** Returns a function that reads the URLs of the response by their names. */
async function requestPresignedUrls(path: string, label: string, file: object): Promise<(name: string) => string> {
  const bucket = getProfilesConfig()
  if (!bucket) throw new Error('Presigned URL config not available')
  const response = await fetchWithTimeout(`${getGlobals().AuthApiUrl}/auth/${path}`, {
    method: 'POST',
    headers: { Accept: 'application/json', 'Content-Type': 'application/json' },
    body: JSON.stringify({ bucketName: bucket.bucketName, region: bucket.region, ...file }),
  })
  if (!response.ok) throw new Error(`${label} failed: ${response.status}`, { cause: await toHttpError(response) })
  const body: unknown = await response.json()
  return name => {
    const url = isPlainObject(body) && body[name]
    // Without this check, the proxy's response to an invalid URL could look like a missing file.
    if (typeof url !== 'string' || !url) throw toUnexpectedBodyError(body, `, no URL: ${label}`)
    return url
  }
}
