// Storage behind the operator's backend: the auth API signs an address for each file, and the proxy takes it there.

import { getGlobals } from '../../../app/deployment/globals'
import { fetchWithTimeout, HttpError } from '../../../app/requests/fetchWithTimeout'
import { appStore } from '../../../app/stores/appStore'
import { isPlainObject } from '../../../schemas/values'
import {
  dropPresignedPair,
  getCachedPresignedUrl,
  isPresignedCacheEligible,
  type StorageAction,
  setPresignedPair,
} from './presignedCache'

function getProfilesConfig() {
  const bucket = appStore.getState().application.storage?.profiles
  return Array.isArray(bucket) ? undefined : bucket
}

export function hasPresignedUrlConfig(): boolean {
  const bucket = getProfilesConfig()
  return Boolean(bucket?.bucketName && bucket.region)
}

/** Reads the file, or writes it when there is a body. */
export async function presignedRequest(fileName: string, owner: string, body?: string): Promise<Response> {
  const ask = async () => {
    const url = await resolvePresignedUrl(body === undefined ? 'get' : 'put', fileName, owner)
    const options: RequestInit = body === undefined ? { cache: 'no-cache' } : { method: 'PUT', body }
    return fetchWithTimeout(`${getGlobals().ProxyUrl}?url=${encodeURIComponent(url)}`, options)
  }
  const response = await ask()
  if (response.status !== 403) return response
  // The address may have expired early: the clock of a television is often wrong.
  dropPresignedPair(owner, fileName)
  return ask()
}

async function resolvePresignedUrl(action: StorageAction, fileName: string, username: string): Promise<string> {
  if (!isPresignedCacheEligible(fileName)) {
    const reply = await askToSign('presigned-url', 'Presigned URL request', { action, fileName, username })
    return reply('url')
  }
  const cached = getCachedPresignedUrl(username, fileName, action)
  if (cached) return cached
  const reply = await askToSign('presigned-url-pair', 'Presigned URL pair request', { fileName, username })
  setPresignedPair(username, fileName, reply('get'), reply('put'))
  return reply(action)
}

/** Gives the addresses of the reply by their names. */
async function askToSign(path: string, label: string, file: object): Promise<(name: string) => string> {
  const bucket = getProfilesConfig()
  if (!bucket) throw new Error('Presigned URL config not available')
  const response = await fetchWithTimeout(`${getGlobals().AuthApiUrl}/auth/${path}`, {
    method: 'POST',
    headers: { Accept: 'application/json', 'Content-Type': 'application/json' },
    body: JSON.stringify({ bucketName: bucket.bucketName, region: bucket.region, ...file }),
  })
  if (!response.ok) throw new Error(`${label} failed: ${response.status}`, { cause: new HttpError(response.status) })
  const reply: unknown = await response.json()
  return name => {
    const address = isPlainObject(reply) && reply[name]
    // The proxy's answer to a made-up address could pass for a missing file.
    if (typeof address !== 'string' || !address) throw new Error(`${label} failed: no address`)
    return address
  }
}
