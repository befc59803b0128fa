export const DEFAULT_FETCH_TIMEOUT_MS = 15_000
export const CONTENT_FETCH_TIMEOUT_MS = 30_000

export class FetchTimeoutError extends Error {
  override name = 'FetchTimeoutError'

  constructor(limitMs: number) {
    super(`Request timed out after ${limitMs}ms`)
  }
}

/** The service answered, but not with what it was asked for. A viewer can read the message to the hotline. */
export class AnswerError extends Error {
  override name = 'AnswerError'

  constructor(
    readonly status: number,
    fault = '',
  ) {
    super(`HTTP ${status}${fault}`)
  }
}

/**
 * The limit covers the body too: the answer that is given has arrived whole.
 * Where requests can't be cancelled, a late answer is dropped.
 */
export async function fetchWithTimeout(
  address: string,
  options?: RequestInit,
  limitMs = DEFAULT_FETCH_TIMEOUT_MS,
): Promise<Response> {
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
