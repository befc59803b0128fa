// Answers of the service that are records.
import { fetchWithTimeout } from '../../../app/fetchWithTimeout'
import { getGlobals } from '../../../app/globals'
import { isPlainObject, type PlainObject } from '../../../schemas/values'

/** A record that the service gives by address. Answers hold passwords, and so may addresses: no copy of either is kept. */
export async function getFromApp(path: string): Promise<PlainObject> {
  const response = await fetchWithTimeout(getGlobals().AppApiUrl + path, {
    headers: { Accept: 'application/json', 'Content-Type': 'application/json' },
    cache: 'no-store',
    referrerPolicy: 'no-referrer',
  })
  return readRecord(response)
}

/** Rejects for an answer that is no record, and for a service that is out of order. */
export async function readRecord(response: Response): Promise<PlainObject> {
  const reply: unknown = response.status < 500 ? await response.json() : undefined
  if (!isPlainObject(reply)) throw new Error(`No record: ${response.status}`)
  return reply
}
