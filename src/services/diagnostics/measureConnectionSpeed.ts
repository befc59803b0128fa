import { awakeTimeMs } from '../../base/app/clocks/deviceClock'
import { HttpError } from '../../base/app/requests/fetchWithTimeout'

/** In bytes. With smaller files, the latency would distort the result. */
const MIN_FILE_SIZE = 50_000

/** Downloads a file repeatedly, and returns the average speed in Mbps. */
export async function measureConnectionSpeed(address: string, limitMs: number): Promise<number> {
  const limit = new AbortController()
  const timer = setTimeout(() => limit.abort(), limitMs)
  let bytes = 0
  let began = awakeTimeMs()
  try {
    while (!limit.signal.aborted) {
      const response = await fetch(address, { cache: 'no-store', signal: limit.signal })
      const reader = response.ok ? response.body?.getReader() : undefined
      if (!reader) throw new HttpError(response.status)
      // The latency of the first response doesn't count.
      if (bytes === 0) began = awakeTimeMs()
      const before = bytes
      for (let chunk = await reader.read(); !chunk.done; chunk = await reader.read()) bytes += chunk.value.length
      if (bytes - before < MIN_FILE_SIZE) throw new HttpError(response.status, ', file too small')
    }
  } catch (error) {
    if (!limit.signal.aborted) throw error
  } finally {
    clearTimeout(timer)
  }
  if (bytes === 0) throw new Error('No response before the timeout')
  return (bytes * 8) / 1000 / (awakeTimeMs() - began)
}
