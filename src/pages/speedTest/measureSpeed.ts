import { HttpError } from '../../app/requests/fetchWithTimeout'

/** In bytes. The way to the server takes longer than the download of a smaller file. */
const SMALLEST_FILE = 50_000

/** In Mbps, from downloads of one file over and over until the time is up. Rejects when nothing came that tells it. */
export async function measureSpeed(address: string, limitMs: number): Promise<number> {
  const limit = new AbortController()
  const timer = setTimeout(() => limit.abort(), limitMs)
  let bytes = 0
  let began = performance.now()
  try {
    while (!limit.signal.aborted) {
      const response = await fetch(address, { cache: 'no-store', signal: limit.signal })
      const reader = response.ok ? response.body?.getReader() : undefined
      if (!reader) throw new HttpError(response.status)
      // The way to the server is no part of the speed.
      if (bytes === 0) began = performance.now()
      const before = bytes
      for (let part = await reader.read(); !part.done; part = await reader.read()) bytes += part.value.length
      if (bytes - before < SMALLEST_FILE) throw new HttpError(response.status, ' with too small a file')
    }
  } catch (error) {
    if (!limit.signal.aborted) throw error
  } finally {
    clearTimeout(timer)
  }
  if (bytes === 0) throw new Error('No answer in time')
  return (bytes * 8) / 1000 / (performance.now() - began)
}
