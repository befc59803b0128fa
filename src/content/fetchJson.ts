// Reads JSON files of the operator's storage, and tells a file that isn't there from one that couldn't be had.
import { CONTENT_FETCH_TIMEOUT_MS, HttpError } from '../app/requests/fetchWithTimeout'
import { getLoadErrorKey } from '../app/requests/serviceResponse'

/** `isOutage`: an answer came, but neither the file nor a word of whether it is there. */
type FetchedJson =
  { kind: 'ok'; json: unknown } | { kind: 'miss' } | { kind: 'error'; isRefused?: boolean; isOutage?: boolean }

// In place of `response.json()`, for large files.
type Read = (response: Response) => Promise<unknown>
type Options = { retries?: number; retryDelayMs?: number; init?: RequestInit; read?: Read }

export const STATUS_OF_MISSING_FILES = [404, 410]
const STATUS_OF_REFUSALS = 403
const OUTAGE: FetchedJson = { kind: 'error', isOutage: true }

/**
 * Whether nothing would come of asking again. Some storages refuse what they don't have, so a refusal may mean either.
 */
export const isFinalResponse = (file: { kind: string; isRefused?: boolean }): boolean =>
  file.kind !== 'error' || file.isRefused === true

/** One time limit holds for all attempts together, bodies included. Callers that have a signal see to it themselves. */
export function fetchJsonClassified(url: string, options: Options = {}): Promise<FetchedJson> {
  if (options.init?.signal) return fetchRepeatedly(url, options)
  return withStallTimeout(signal => fetchRepeatedly(url, { ...options, init: { ...options.init, signal } }))
}

/** For callers to whom a missing file and a failure are the same. */
export async function fetchJsonWithRetry(url: string, options?: Options): Promise<unknown> {
  const file = await fetchJsonClassified(url, options)
  return file.kind === 'ok' ? file.json : undefined
}

// Where nothing else has failed, the service lacks a file that should be there.
let lastFailure: unknown = new HttpError(404)

/** The key of the text for a load of many files that says no more than that it has failed. */
export const getStorageErrorKey = () => getLoadErrorKey(lastFailure)

async function fetchRepeatedly(url: string, options: Options): Promise<FetchedJson> {
  const { retries = 1, retryDelayMs = 250, init, read } = options
  let result: FetchedJson = { kind: 'error' }
  for (let attempt = 0; attempt <= retries; attempt++) {
    if (attempt > 0) await new Promise(resolve => setTimeout(resolve, retryDelayMs))
    result = await fetchOnce(url, init, read)
    if (result.kind === 'ok') break
  }
  return result
}

// Without a word of the storage, a browser would take a file for fresh for a tenth of its age: weeks.
async function fetchOnce(url: string, init?: RequestInit, read?: Read): Promise<FetchedJson> {
  try {
    const response = await fetch(url, { cache: 'no-cache', ...init })
    if (response.ok) return { kind: 'ok', json: await (read ? read(response) : response.json()) }
    if (STATUS_OF_MISSING_FILES.includes(response.status)) return { kind: 'miss' }
    lastFailure = new HttpError(response.status)
    return response.status === STATUS_OF_REFUSALS ? { kind: 'error', isRefused: true } : OUTAGE
  } catch (error) {
    lastFailure = error
    return error instanceof SyntaxError ? OUTAGE : { kind: 'error' }
  }
}

const renewals = new Set<() => void>()

/** Part of a large file has arrived. A slow line takes minutes for it, while other files wait for their turn. */
export function extendStallTimeouts(): void {
  for (const renew of renewals) renew()
}

/**
 * Ends requests after 30 seconds in which no large file went on arriving, or when the caller cancels them or has no use
 * for the answer and throws. Televisions have browsers without AbortSignal.timeout and AbortSignal.any.
 */
export async function withStallTimeout<Result>(
  request: (signal: AbortSignal, renew: () => void) => Promise<Result>,
  cancelled?: AbortSignal,
  limitMs = CONTENT_FETCH_TIMEOUT_MS,
): Promise<Result> {
  const controller = new AbortController()
  const abort = () => controller.abort()
  if (cancelled?.aborted) abort()
  cancelled?.addEventListener('abort', abort)
  let timer = setTimeout(abort, limitMs)
  const renew = () => {
    clearTimeout(timer)
    timer = setTimeout(abort, limitMs)
  }
  renewals.add(renew)
  try {
    return await request(controller.signal, renew)
  } catch (error) {
    abort()
    throw error
  } finally {
    renewals.delete(renew)
    clearTimeout(timer)
    cancelled?.removeEventListener('abort', abort)
  }
}
