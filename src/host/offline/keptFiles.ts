// Files of the service that the device keeps for a time without a connection: pictures, subtitles, sound.
import { delMany, entries, get, set } from 'idb-keyval'
import { ownDatabase } from '../stored/database'

const database = ownDatabase('keptFiles')
const kept = new Map<string, { file: Blob; address?: string }>()
let loading: Promise<void> | undefined

async function readAll(): Promise<void> {
  const known = [...kept.keys()]
  const stored = new Map(await entries<string, Blob>(database()))
  for (const name of known) if (!stored.has(name)) forget(name)
  for (const [name, file] of stored) if (!kept.has(name)) kept.set(name, { file })
}

function forget(name: string): void {
  const { address } = kept.get(name) ?? {}
  if (address) URL.revokeObjectURL(address)
  kept.delete(name)
}

export const keptFiles = {
  /** Until it has ended, the device seems to keep nothing. */
  load(): Promise<void> {
    loading ??= readAll().catch(error => {
      loading = undefined
      throw error
    })
    return loading
  },
  /** Another tab may have kept or removed some: the next `load` reads again. */
  lookAgain(): void {
    loading = undefined
  },
  has: (name: string): boolean => kept.has(name),
  names: (): string[] => [...kept.keys()],
  /** An address under which this page finds the file. */
  addressOf(name: string): string | undefined {
    const entry = kept.get(name)
    if (entry) entry.address ??= URL.createObjectURL(entry.file)
    return entry?.address
  },
  async keep(name: string, file: Blob): Promise<void> {
    await set(name, file, database())
    forget(name)
    // Read again, it lies on the disk and no longer in memory.
    kept.set(name, { file: (await get<Blob>(name, database())) ?? file })
  },
  async remove(names: string[]): Promise<void> {
    if (names.length > 0) await delMany(names, database())
    names.forEach(forget)
  },
}
