// Reads and writes the JSON files in an account's folder, either directly or through the operator's backend. The
// descriptor may change that choice at any time.
import { fetchWithTimeout, HttpError } from '../../../base/app/requests/fetchWithTimeout'
import { reportsFailure, toContentError } from '../../../base/app/requests/serviceResponse'
import { meaningOfStatus } from '../../../base/host/responseMeaning'
import { deploymentProfileConfig } from '../deploymentProfileConfig'
import { getDirectFileUrl, signedRequest } from './directStorage'
import { hasPresignedUrlConfig, presignedRequest } from './presignedStorage'

const getFileUrl = (fileName: string, owner: string) => getDirectFileUrl(owner, fileName)

const requestFile = (fileName: string, owner: string): Promise<Response> =>
  hasPresignedUrlConfig() ? presignedRequest(fileName, owner) : requestPublicFile(getFileUrl(fileName, owner))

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
  // Some storages respond with this status to requests for missing files.
  const isMissing = meaning === 'gone' || (status === 403 && deploymentProfileConfig().forbiddenMeansMissing)
  if (isMissing) return undefined
  throw new Error(`Reading a document failed: ${status}`, { cause: new HttpError(status) })
}

export async function uploadFile(fileName: string, document: unknown, owner: string): Promise<void> {
  const [request, name] = hasPresignedUrlConfig() ? [presignedRequest, 'Presigned'] : [signedRequest, 'Direct']
  const response = await request(fileName, owner, JSON.stringify(document))
  if (!response.ok) throw new Error(`${name} PUT failed: ${response.status}`)
  // Storages respond without a record, but the proxy in front of one may report that the write has failed.
  const record: unknown = await response.json().catch(() => undefined)
  if (reportsFailure(record)) throw toContentError(record, `, ${name} PUT failed`)
}

/**
 * Deletes a file or, if the backend signs the URLs, overwrites it with `blank`: the backend signs none for deletions.
 */
export async function deleteFile(fileName: string, owner: string, blank: unknown): Promise<void> {
  if (hasPresignedUrlConfig()) return uploadFile(fileName, blank, owner)
  const { ok, status } = await signedRequest(fileName, owner)
  if (!ok) throw new Error(`Direct DELETE failed: ${status}`)
}
