// Fetches JSON files, and distinguishes a missing file from one that couldn't be loaded.
import { warnOperator } from '../../base/app/deployment/warnOperator'
import { CONTENT_FETCH_TIMEOUT_MS, HttpError } from '../../base/app/requests/fetchWithTimeout'
import { getLoadErrorKey } from '../../base/app/requests/serviceResponse'
import { BAD_GATEWAY, meaningOfStatus, statusOfFile } from '../../base/host/responseMeaning'

/** `isOutage`: the response was invalid JSON, or an error that may be temporary. */
type FetchedJson =
  { kind: 'ok'; json: unknown } | { kind: 'miss' } | { kind: 'error'; isRefused?: boolean; isOutage?: boolean }

// Replaces `response.json()` for large files.
type Read = (response: Response) => Promise<unknown>
type Options = { retries?: number; retryDelayMs?: number; init?: RequestInit; read?: Read }

const OUTAGE: FetchedJson = { kind: 'error', isOutage: true }

/**
 * Whether the file was loaded or is missing, so that no retry is needed. A refusal counts as a missing file, because
 * some storages respond with 403 to requests for missing files.
 */
export const isFinalResponse = (file: { kind: string; isRefused?: boolean }): boolean =>
  file.kind !== 'error' || file.isRefused === true

/** One timeout covers all attempts. Callers that pass a signal handle the timeout themselves. */
export function fetchJsonClassified(url: string, options: Options = {}): Promise<FetchedJson> {
  if (options.init?.signal) return fetchRepeatedly(url, options)
  return withStallTimeout(signal => fetchRepeatedly(url, { ...options, init: { ...options.init, signal } }))
}

/** For callers that treat a missing file like a failure: both return undefined. */
export async function fetchJsonWithRetry(url: string, options?: Options): Promise<unknown> {
  const file = await fetchJsonClassified(url, options)
  return file.kind === 'ok' ? file.json : undefined
}

// The initial value applies if no request has failed but a required file is missing.
let lastFailure: unknown = new HttpError(404)

/** The text key of the error message after a failed load. It depends on the last failed request of this module. */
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

// Revalidates cached files: if the storage sends no caching headers, browsers may reuse a file for a tenth of its age.
async function fetchOnce(url: string, init?: RequestInit, read?: Read): Promise<FetchedJson> {
  try {
    const response = await fetch(url, { cache: 'no-cache', ...init })
    if (response.ok) return { kind: 'ok', json: await readJsonFile(response, read) }
    const meaning = meaningOfStatus(response.status)
    if (meaning === 'gone') return { kind: 'miss' }
    lastFailure = new HttpError(response.status)
    return meaning === 'refused' ? { kind: 'error', isRefused: true } : OUTAGE
  } catch (error) {
    lastFailure = error
    return error instanceof SyntaxError ? OUTAGE : { kind: 'error' }
  }
}

/** The console names a file that isn't valid JSON. */
export async function readJsonFile(response: Response, read: Read = file => file.json()): Promise<unknown> {
  try {
    return await read(response)
  } catch (error) {
    // An HTML page usually comes from a hotspot or a gateway, and says nothing about the file.
    if (error instanceof SyntaxError && statusOfFile(response) !== BAD_GATEWAY)
      warnOperator(`${response.url.split('?')[0]} isn't valid JSON`)
    throw error
  }
}

const timeoutRestarts = new Set<() => void>()

/**
 * Restarts the running timeouts when more of a large file has arrived: on a slow network, that file delays the other
 * requests.
 */
export function extendStallTimeouts(): void {
  for (const restart of timeoutRestarts) restart()
}

/**
 * Aborts a request after `limitMs`, unless its timeout is restarted. Replaces `AbortSignal.timeout` and
 * `AbortSignal.any`, which Chromium lacks before the versions 103 and 116.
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
