// Fetches files to store them on the device. After a `TypeError` or an `AbortError`, a retry might succeed.

import { chunkName } from '../../base/host/offline/fileChunks'
import { offlineFiles } from '../../base/host/offline/offlineFiles'
import { isHtmlFile, meaningOfStatus } from '../../base/host/responseMeaning'
import { storageSpace } from '../../base/host/stored/space'
import { extendStallTimeouts, withStallTimeout } from '../content/fetchJson'
import { readBodyChunks } from '../content/readBody'
import { yieldToPlayback } from './yieldToPlayback'

const CHUNK_BYTES = 8_000_000

const typeOf = ({ headers }: Response) => ({ type: headers.get('Content-Type') ?? '' })

/** Undefined if the server doesn't have the file or refuses it. */
async function requestFile(address: string, signal: AbortSignal): Promise<Response | undefined> {
  const request = () => fetch(address, { signal })
  const response = await request().catch(async error => {
    // If the server responds to a `no-cors` request, it is available and probably refuses cross-origin requests.
    await fetch(address, { signal, method: 'HEAD', mode: 'no-cors' }).catch(() => Promise.reject(error))
    return request().catch(() => undefined)
  })
  if (response && meaningOfStatus(response.status) === 'outage')
    throw new TypeError(`The server responded with HTTP ${response.status}`)
  return response?.ok ? response : undefined
}

/** Throws if the body is an HTML page, which a gateway may have sent. */
async function* readChunks(response: Response): AsyncGenerator<Uint8Array<ArrayBuffer>> {
  let isBeginning = true
  for await (const chunk of readBodyChunks(response)) {
    if (isBeginning && isHtmlFile(chunk)) throw new TypeError('The response is an HTML page')
    isBeginning = false
    extendStallTimeouts()
    yield chunk
  }
}

export const fetchFile = (address: string, signal?: AbortSignal): Promise<Blob | undefined> =>
  withStallTimeout(async signal => {
    const response = await requestFile(address, signal)
    if (!response) return undefined
    const chunks: Uint8Array<ArrayBuffer>[] = []
    for await (const chunk of readChunks(response)) chunks.push(chunk)
    return new Blob(chunks, typeOf(response))
  }, signal)

/** Stores a large file in chunks, and returns their names. */
export const saveLargeFile = (
  name: string,
  address: string,
  signal: AbortSignal,
  onProgress: (fraction: number) => void,
): Promise<string[]> =>
  withStallTimeout(async (signal, restartTimeout) => {
    const response = await requestFile(address, signal)
    if (!response) throw new Error('The file is not available on the server')
    const length = Number(response.headers.get('Content-Length'))
    const { free = Number.POSITIVE_INFINITY } = (await storageSpace()) ?? {}
    if (length > free) throw new DOMException('Not enough storage for the file', 'QuotaExceededError')

    const names: string[] = []
    let buffers: Uint8Array<ArrayBuffer>[] = []
    let [size, savedSize] = [0, 0]
    const saveChunk = async (isLast = false) => {
      // A file that is smaller than a chunk is stored under its plain name.
      const chunk = isLast && names.length === 0 ? name : chunkName(name, names.length)
      names.push(chunk)
      await offlineFiles.saveFile(chunk, new Blob(buffers, typeOf(response)))
      buffers = []
      savedSize = size
    }
    try {
      for await (const buffer of readChunks(response)) {
        buffers.push(buffer)
        size += buffer.length
        if (size - savedSize >= CHUNK_BYTES) await saveChunk()
        if (length) onProgress(Math.min(1, size / length))
        await yieldToPlayback(signal, restartTimeout)
      }
      if (size > savedSize || size === 0) await saveChunk(true)
      return names
    } catch (error) {
      await offlineFiles.remove(names).catch(() => {})
      throw error
    }
  }, signal)
