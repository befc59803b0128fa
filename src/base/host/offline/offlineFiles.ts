// Files that are stored on the device for offline use.
import { delMany, entries, get, set } from 'idb-keyval'
import { platformDatabase } from '../stored/database'
import { chunkName, fileNameOfChunk } from './fileChunks'

const database = platformDatabase('keptFiles')
const files = new Map<string, Blob>()
const addresses = new Map<string, string>()
let loading: Promise<void> | undefined

/** The stored file, joined from its chunks if it has any. */
function fileOf(name: string): Blob | undefined {
  const chunks: Blob[] = []
  for (let chunk = files.get(chunkName(name, 0)); chunk; chunk = files.get(chunkName(name, chunks.length))) {
    chunks.push(chunk)
  }
  return files.get(name) ?? (chunks[0] && new Blob(chunks, { type: chunks[0].type }))
}

async function readAll(): Promise<void> {
  const known = [...files.keys()]
  const stored = new Map(await entries<string, Blob>(database()))
  for (const name of known) if (!stored.has(name)) forget(name)
  for (const [name, file] of stored) if (!files.has(name)) files.set(name, file)
}

function forget(name: string): void {
  files.delete(name)
  const whole = fileNameOfChunk(name)
  const address = addresses.get(whole)
  if (address) URL.revokeObjectURL(address)
  addresses.delete(whole)
}

export const offlineFiles = {
  /** Reads which files are stored, for `has`, `names` and `addressOf`. */
  load(): Promise<void> {
    loading ??= readAll().catch(error => {
      loading = undefined
      throw error
    })
    return loading
  },
  /** Makes the next `load` read again, because another tab may have changed the files. */
  invalidate(): void {
    loading = undefined
  },
  has: (name: string): boolean => files.has(name),
  names: (): string[] => [...files.keys()],
  /** A blob URL of the file. */
  addressOf(name: string): string | undefined {
    const known = addresses.get(name)
    const file = known ? undefined : fileOf(name)
    if (file) addresses.set(name, URL.createObjectURL(file))
    return addresses.get(name)
  },
  async saveFile(name: string, file: Blob): Promise<void> {
    await set(name, file, database())
    forget(name)
    // Keeps the copy from the database, which needn't stay in memory, unlike `file`.
    files.set(name, (await get<Blob>(name, database())) ?? file)
  },
  async remove(names: string[]): Promise<void> {
    if (names.length > 0) await delMany(names, database())
    names.forEach(forget)
  },
}
