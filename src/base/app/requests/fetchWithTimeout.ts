import { meaningOfStatus } from '../../host/responseMeaning'

export const DEFAULT_FETCH_TIMEOUT_MS = 15_000
export const CONTENT_FETCH_TIMEOUT_MS = 30_000

export class FetchTimeoutError extends Error {
  override name = 'FetchTimeoutError'

  constructor(limitMs: number) {
    super(`Request timed out after ${limitMs}ms`)
  }
}

/** A server responded, but not with the requested data. */
export class HttpError extends Error {
  override name = 'HttpError'

  constructor(
    readonly status: number,
    fault = '',
    readonly meaning = meaningOfStatus(status),
  ) {
    super(`HTTP ${status}${fault}`)
  }
}

/** Resolves when the whole body has arrived. */
export async function fetchWithTimeout(
  address: string,
  options?: RequestInit,
  limitMs = DEFAULT_FETCH_TIMEOUT_MS,
): Promise<Response> {
  if (!address) throw new Error('The operator has no such service')
  const controller = typeof AbortController === 'undefined' ? undefined : new AbortController()
  let timer: ReturnType<typeof setTimeout> | undefined
  const timeout = new Promise<never>((_, reject) => {
    timer = setTimeout(() => (controller ? controller.abort() : reject(new FetchTimeoutError(limitMs))), limitMs)
  })
  try {
    return await Promise.race([
      fetchWhole(address, controller ? { ...options, signal: controller.signal } : options),
      timeout,
    ])
  } finally {
    clearTimeout(timer)
  }
}

async function fetchWhole(address: string, options?: RequestInit): Promise<Response> {
  const response = await fetch(address, options)
  if (response.body) await response.clone().arrayBuffer()
  return response
}
