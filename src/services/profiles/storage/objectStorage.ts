// Reads and writes the JSON files in an account's folder, either directly or through the operator's backend.
import { fetchWithTimeout, HttpError } from '../../../base/app/requests/fetchWithTimeout'
import { reportsFailure, toUnexpectedBodyError } from '../../../base/app/requests/serviceResponse'
import { meaningOfStatus } from '../../../base/host/responseMeaning'
import { deploymentProfileConfig } from '../deploymentProfileConfig'
import { directStorage, getDirectFileUrl } from './directStorage'
import { hasPresignedUrlConfig, presignedStorage } from './presignedStorage'
import { createFreshnessCheck, sendSigned } from './signedRequest'

const requestFile = (fileName: string, owner: string): Promise<Response> =>
  hasPresignedUrlConfig()
    ? sendSigned(presignedStorage, () => true, fileName, owner)
    : requestPublicFile(getDirectFileUrl(owner, fileName))

const requestPublicFile = (address: string) => fetchWithTimeout(address, { cache: 'no-cache' })

/**
 * Resolves with the document, or with undefined if it doesn't exist. A failed read rejects: callers must not take that
 * for a missing document and create a new one.
 */
export const getFile = async (fileName: string, owner: string): Promise<unknown> =>
  documentOf(await requestFile(fileName, owner))

export const getPublicFile = async (address: string) => documentOf(await requestPublicFile(address))

async function documentOf(response: Response): Promise<unknown> {
  const { status } = response
  const meaning = meaningOfStatus(status)
  if (meaning === 'ok') return response.json()
  // S3 responds with status 403 to requests for missing files if the bucket may not be listed.
  const isMissing = meaning === 'gone' || (status === 403 && deploymentProfileConfig().forbiddenMeansMissing)
  if (isMissing) return undefined
  throw new Error(`Reading a document failed: ${status}`, { cause: new HttpError(status) })
}

/** Rejects if the storage hasn't confirmed the write, or if `isRecent` returns false. */
export async function uploadFile(
  fileName: string,
  document: unknown,
  owner: string,
  isRecent = createFreshnessCheck(),
): Promise<void> {
  const storage = hasPresignedUrlConfig() ? presignedStorage : directStorage
  const response = await sendSigned(storage, isRecent, fileName, owner, JSON.stringify(document))
  if (!response.ok) throw new Error(`${storage.name} PUT failed: ${response.status}`)
  // The proxy in front of a storage may report in its response that the write has failed.
  const record: unknown = await response.json().catch(() => undefined)
  if (reportsFailure(record)) throw toUnexpectedBodyError(record, `, ${storage.name} PUT failed`)
}

/** Deletes a file or, if the backend signs the URLs, overwrites it with `blank`. */
export async function deleteFile(
  fileName: string,
  owner: string,
  blank: unknown,
  isRecent: () => boolean,
): Promise<void> {
  if (hasPresignedUrlConfig()) return uploadFile(fileName, blank, owner, isRecent)
  const { ok, status } = await sendSigned(directStorage, isRecent, fileName, owner)
  if (!ok) throw new Error(`Direct DELETE failed: ${status}`)
}
