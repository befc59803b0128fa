// Answers of the service that are records.

import { getGlobals } from '../../../app/deployment/globals'
import { fetchWithTimeout } from '../../../app/requests/fetchWithTimeout'
import { isPlainObject, type PlainObject } from '../../../schemas/values'

/** A record that the service gives by address. Answers hold passwords, and so may addresses: no copy of either is kept. */
export async function getFromApp(path: string, ...outcome: string[]): Promise<PlainObject> {
  const response = await fetchWithTimeout(getGlobals().AppApiUrl + path, {
    headers: { Accept: 'application/json', 'Content-Type': 'application/json' },
    cache: 'no-store',
    referrerPolicy: 'no-referrer',
  })
  return readRecord(response, ...outcome)
}

/**
 * Rejects for an answer that is no record. A refusal may come with any status. But where a service that is out of order
 * names no `outcome`, nobody has said that what the viewer sent is wrong: that rejects too.
 */
export async function readRecord(response: Response, ...outcome: string[]): Promise<PlainObject> {
  const reply: unknown = await response.json()
  if (!isPlainObject(reply)) throw new Error(`No record: ${response.status}`)
  const isSilent = outcome.length > 0 && !outcome.some(name => name in reply)
  if (response.status >= 500 && isSilent) throw new Error(`No outcome: ${response.status}`)
  return reply
}
