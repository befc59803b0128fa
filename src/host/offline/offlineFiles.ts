// Files of the service that the device keeps for a time without a connection: pictures, subtitles, sound, and films. A
// large one is kept in pieces.
import { delMany, entries, get, set } from 'idb-keyval'
import { platformDatabase } from '../stored/database'
import { fileNameOfPiece, pieceName } from './filePieces'

const database = platformDatabase('keptFiles')
const kept = new Map<string, Blob>()
const addresses = new Map<string, string>()
let loading: Promise<void> | undefined

/** One that is put together takes no room of its own. */
function fileOf(name: string): Blob | undefined {
  const pieces: Blob[] = []
  for (let piece = kept.get(pieceName(name, 0)); piece; piece = kept.get(pieceName(name, pieces.length))) {
    pieces.push(piece)
  }
  return kept.get(name) ?? (pieces[0] && new Blob(pieces, { type: pieces[0].type }))
}

async function readAll(): Promise<void> {
  const known = [...kept.keys()]
  const stored = new Map(await entries<string, Blob>(database()))
  for (const name of known) if (!stored.has(name)) forget(name)
  for (const [name, file] of stored) if (!kept.has(name)) kept.set(name, file)
}

function forget(name: string): void {
  kept.delete(name)
  const whole = fileNameOfPiece(name)
  const address = addresses.get(whole)
  if (address) URL.revokeObjectURL(address)
  addresses.delete(whole)
}

export const offlineFiles = {
  /** Until it has ended, the device seems to keep nothing. */
  load(): Promise<void> {
    loading ??= readAll().catch(error => {
      loading = undefined
      throw error
    })
    return loading
  },
  /** Another tab may have kept or removed some: the next `load` reads again. */
  invalidate(): void {
    loading = undefined
  },
  has: (name: string): boolean => kept.has(name),
  names: (): string[] => [...kept.keys()],
  /** An address under which this page finds the file. */
  addressOf(name: string): string | undefined {
    const known = addresses.get(name)
    const file = known ? undefined : fileOf(name)
    if (file) addresses.set(name, URL.createObjectURL(file))
    return addresses.get(name)
  },
  async saveFile(name: string, file: Blob): Promise<void> {
    await set(name, file, database())
    forget(name)
    // Read again, it lies on the disk and no longer in memory.
    kept.set(name, (await get<Blob>(name, database())) ?? file)
  },
  async remove(names: string[]): Promise<void> {
    if (names.length > 0) await delMany(names, database())
    names.forEach(forget)
  },
}
