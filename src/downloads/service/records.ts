// What is known of each download and of the whole that it belongs to, for the pages that show it without a connection.
import { documents } from '../../host/stored/documents'
import { isPlainObject } from '../../schemas/values'

const FOLDER = 'downloads/items/'

type RecordKey = { owner: string; id: string }

/** Account and item are parts of the name, and hold any sign. */
export const recordName = ({ owner, id }: RecordKey): string =>
  `${FOLDER}${encodeURIComponent(owner)}/${encodeURIComponent(id)}.json`

export const writeRecord = (place: RecordKey, item: object): Promise<void> =>
  documents.write(recordName(place), JSON.stringify(item))

export async function readRecord<Item extends object>(place: RecordKey): Promise<Item | undefined> {
  try {
    const item: unknown = JSON.parse((await documents.read(recordName(place))) ?? 'null')
    return isPlainObject(item) ? (item as Item) : undefined
  } catch {
    return undefined
  }
}

export async function removeRecordsExcept(wanted: ReadonlySet<string>): Promise<void> {
  const names = (await documents.names()).filter(name => name.startsWith(FOLDER) && !wanted.has(name))
  await Promise.all(names.map(documents.remove))
}
