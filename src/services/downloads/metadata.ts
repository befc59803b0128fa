// Stores the metadata of downloads and of their collections, for offline use.
import { documents } from '../../base/host/stored/documents'
import { isPlainObject } from '../../base/schemas/values'

const FOLDER = 'downloads/items/'

type MetadataKey = { owner: string; id: string }

/** The account and the id are encoded, as they may contain any character. */
export const metadataFileName = ({ owner, id }: MetadataKey): string =>
  `${FOLDER}${encodeURIComponent(owner)}/${encodeURIComponent(id)}.json`

export const writeMetadata = (key: MetadataKey, item: object): Promise<void> =>
  documents.write(metadataFileName(key), JSON.stringify(item))

export async function readMetadata<Item extends object>(key: MetadataKey): Promise<Item | undefined> {
  try {
    const item: unknown = JSON.parse((await documents.read(metadataFileName(key))) ?? 'null')
    return isPlainObject(item) ? (item as Item) : undefined
  } catch {
    return undefined
  }
}

export async function removeMetadataExcept(wanted: ReadonlySet<string>): Promise<void> {
  const names = (await documents.names()).filter(name => name.startsWith(FOLDER) && !wanted.has(name))
  await Promise.all(names.map(documents.remove))
}
