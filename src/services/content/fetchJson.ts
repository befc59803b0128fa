// Fetches JSON files from the operator's storage, and distinguishes a missing file from one that couldn't be loaded.
import { CONTENT_FETCH_TIMEOUT_MS, HttpError } from '../../base/app/requests/fetchWithTimeout'
import { getLoadErrorKey } from '../../base/app/requests/serviceResponse'
import { meaningOfStatus } from '../../base/host/responseMeaning'

/** `isOutage`: the storage responded, but neither with the file nor with the information that it is missing. */
type FetchedJson =
  { kind: 'ok'; json: unknown } | { kind: 'miss' } | { kind: 'error'; isRefused?: boolean; isOutage?: boolean }

// Replaces `response.json()` for large files.
type Read = (response: Response) => Promise<unknown>
type Options = { retries?: number; retryDelayMs?: number; init?: RequestInit; read?: Read }

const OUTAGE: FetchedJson = { kind: 'error', isOutage: true }

/**
 * Whether a retry would be useless. A refusal counts as final, because some storages respond with 403 to requests for
 * missing files.
 */
export const isFinalResponse = (file: { kind: string; isRefused?: boolean }): boolean =>
  file.kind !== 'error' || file.isRefused === true

/**
 * One timeout covers all attempts together, bodies included. Callers that pass a signal handle the timeout themselves.
 */
export function fetchJsonClassified(url: string, options: Options = {}): Promise<FetchedJson> {
  if (options.init?.signal) return fetchRepeatedly(url, options)
  return withStallTimeout(signal => fetchRepeatedly(url, { ...options, init: { ...options.init, signal } }))
}

/** For callers that treat a missing file like a failure: both return undefined. */
export async function fetchJsonWithRetry(url: string, options?: Options): Promise<unknown> {
  const file = await fetchJsonClassified(url, options)
  return file.kind === 'ok' ? file.json : undefined
}

// The initial value applies if no request has failed but a required file is missing: viewers then see the text for an
// outage.
let lastFailure: unknown = new HttpError(404)

/** The text key of the error message after a failed load of many files. It depends on the last failure of any file. */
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

// Revalidates cached files: if the storage sends no caching headers, browsers would reuse a file for a tenth of its
// age, which can be weeks.
async function fetchOnce(url: string, init?: RequestInit, read?: Read): Promise<FetchedJson> {
  try {
    const response = await fetch(url, { cache: 'no-cache', ...init })
    if (response.ok) return { kind: 'ok', json: await (read ? read(response) : response.json()) }
    const meaning = meaningOfStatus(response.status)
    if (meaning === 'gone') return { kind: 'miss' }
    lastFailure = new HttpError(response.status)
    return meaning === 'refused' ? { kind: 'error', isRefused: true } : OUTAGE
  } catch (error) {
    lastFailure = error
    return error instanceof SyntaxError ? OUTAGE : { kind: 'error' }
  }
}

const timeoutRestarts = new Set<() => void>()

/**
 * Restarts the timeouts of all requests when more of a large file has arrived. On a slow network that file takes
 * minutes, and the other requests wait for it.
 */
export function extendStallTimeouts(): void {
  for (const restart of timeoutRestarts) restart()
}

/**
 * Aborts a request after `limitMs` without progress on any large file, when the caller cancels it, or when `request`
 * throws. Chromium lacks `AbortSignal.timeout` before version 103, and `AbortSignal.any` before 116.
 */
export async function withStallTimeout<Result>(
  request: (signal: AbortSignal, restartTimeout: () => void) => Promise<Result>,
  callerSignal?: AbortSignal,
  limitMs = CONTENT_FETCH_TIMEOUT_MS,
): Promise<Result> {
  const controller = new AbortController()
  const abort = () => controller.abort()
  if (callerSignal?.aborted) abort()
  callerSignal?.addEventListener('abort', abort)
  let timer = setTimeout(abort, limitMs)
  const restartTimeout = () => {
    clearTimeout(timer)
    timer = setTimeout(abort, limitMs)
  }
  timeoutRestarts.add(restartTimeout)
  try {
    return await request(controller.signal, restartTimeout)
  } catch (error) {
    abort()
    throw error
  } finally {
    timeoutRestarts.delete(restartTimeout)
    clearTimeout(timer)
    callerSignal?.removeEventListener('abort', abort)
  }
}
