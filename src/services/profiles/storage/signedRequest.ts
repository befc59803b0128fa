// Sends signed requests to the storage. An outdated document must not be sent, because it would overwrite the changes
// of other devices.
import { elapsedTimeMs } from '../../../base/app/clocks/deviceClock'
import { fetchWithTimeout } from '../../../base/app/requests/fetchWithTimeout'
import { toHttpError } from '../../../base/app/requests/serviceResponse'
import { meaningOfStatus } from '../../../base/host/responseMeaning'

/** After this time, a document that was read may no longer be written. */
export const MAX_READ_TO_WRITE_MS = 45_000

/** Returns a function that tells whether a document read now may still be written. */
export function createFreshnessCheck(): () => boolean {
  const readAt = elapsedTimeMs()
  return () => elapsedTimeMs() - readAt <= MAX_READ_TO_WRITE_MS
}

export type SignedStorage = {
  name: string
  sign(fileName: string, owner: string, body?: string): Promise<[address: string, options: RequestInit]>
  /** Called after a refusal. Resolves with true if a new signature may help. */
  renewSignature(fileName: string, owner: string, refusal: Response): Promise<boolean>
}

/**
 * `isRecent`: whether the request may still be sent. A refused request is sent once more if its signature can be
 * renewed.
 */
export async function sendSigned(
  { sign, renewSignature }: SignedStorage,
  isRecent: () => boolean,
  fileName: string,
  owner: string,
  body?: string,
): Promise<Response> {
  const send = async () => {
    const [address, options] = await sign(fileName, owner, body)
    // The age is checked after the signing, during which the device may have slept.
    if (!isRecent()) throw new Error('The document is outdated')
    const response = await fetchWithTimeout(address, options)
    // During an outage, a gateway may respond with an HTML page. That must count neither as a missing file nor as a
    // successful write.
    if (response.ok && !options.method) return response
    const error = await toHttpError(response)
    if (error.meaning === 'outage') throw error
    return response
  }
  const response = await send()
  const isRefused = meaningOfStatus(response.status) === 'refused'
  return isRefused && (await renewSignature(fileName, owner, response)) ? send() : response
}
