// Plain files for the device. What a host doesn't have, or lets no page read, is refused. All else may only be late, and
// fails with a `TypeError`, as for `fetch`. So does half a minute of silence.
import { extendStallTimeouts, withStallTimeout } from '../../content/fetchJson'
import { readBody, readBodyChunks } from '../../content/readBody'
import { pieceName } from '../../host/offline/filePieces'
import { offlineFiles } from '../../host/offline/offlineFiles'
import { isRetryableStatus } from '../../host/offline/retryableStatus'
import { storageSpace } from '../../host/stored/space'
import { yieldToPlayback } from './yieldToPlayback'

const PIECE_BYTES = 8_000_000

const typeOf = ({ headers }: Response) => ({ type: headers.get('Content-Type') ?? '' })

/** Nothing, when it is refused. */
async function ask(address: string, signal: AbortSignal): Promise<Response | undefined> {
  const request = () => fetch(address, { signal })
  const response = await request().catch(async error => {
    // No page is told why a request has failed. A host that answers one without reading its file refuses the others.
    await fetch(address, { signal, method: 'HEAD', mode: 'no-cors' }).catch(() => Promise.reject(error))
    return request().catch(() => undefined)
  })
  if (response && isRetryableStatus(response.status)) throw new TypeError(`The host answers ${response.status}`)
  return response?.ok ? response : undefined
}

export const fetchFile = (address: string, signal: AbortSignal): Promise<Blob | undefined> =>
  withStallTimeout(async signal => {
    const response = await ask(address, signal)
    return response && new Blob([await readBody(response, extendStallTimeouts)], typeOf(response))
  }, signal)

/** A film doesn't fit into the memory. Gives the names of its pieces. */
export const saveLargeFile = (
  name: string,
  address: string,
  signal: AbortSignal,
  onProgress: (fraction: number) => void,
): Promise<string[]> =>
  withStallTimeout(async (signal, renew) => {
    const response = await ask(address, signal)
    if (!response) throw new Error('The host refuses it')
    const length = Number(response.headers.get('Content-Length'))
    const { free = Number.POSITIVE_INFINITY } = (await storageSpace()) ?? {}
    if (length > free) throw new DOMException('No room for the file', 'QuotaExceededError')

    const names: string[] = []
    let parts: Uint8Array<ArrayBuffer>[] = []
    let [size, keptSize] = [0, 0]
    const keepPiece = async (isLast = false) => {
      // What is small enough has the name alone.
      const piece = isLast && names.length === 0 ? name : pieceName(name, names.length)
      names.push(piece)
      await offlineFiles.saveFile(piece, new Blob(parts, typeOf(response)))
      parts = []
      keptSize = size
    }
    try {
      for await (const part of readBodyChunks(response)) {
        parts.push(part)
        size += part.length
        if (size - keptSize >= PIECE_BYTES) await keepPiece()
        extendStallTimeouts()
        if (length) onProgress(Math.min(1, size / length))
        await yieldToPlayback(signal, renew)
      }
      if (size > keptSize || size === 0) await keepPiece(true)
      return names
    } catch (error) {
      await offlineFiles.remove(names).catch(() => {})
      throw error
    }
  }, signal)
