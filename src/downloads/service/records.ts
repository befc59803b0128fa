// Stores the metadata of each download and of its album or series, for the pages that show them offline.
import { documents } from '../../host/stored/documents'
import { isPlainObject } from '../../schemas/values'

const FOLDER = 'downloads/items/'

type RecordKey = { owner: string; id: string }

/** The account and the id are encoded, because they may contain any character. */
export const recordName = ({ owner, id }: RecordKey): string =>
  `${FOLDER}${encodeURIComponent(owner)}/${encodeURIComponent(id)}.json`

export const writeRecord = (key: RecordKey, item: object): Promise<void> =>
  documents.write(recordName(key), JSON.stringify(item))

export async function readRecord<Item extends object>(key: RecordKey): Promise<Item | undefined> {
  try {
    const item: unknown = JSON.parse((await documents.read(recordName(key))) ?? 'null')
    return isPlainObject(item) ? (item as Item) : undefined
  } catch {
    return undefined
  }
}

export async function removeRecordsExcept(wanted: ReadonlySet<string>): Promise<void> {
  const names = (await documents.names()).filter(name => name.startsWith(FOLDER) && !wanted.has(name))
  await Promise.all(names.map(documents.remove))
}
