// Where changes lie on the device: each under a key of its own. Tabs hear late of what another has stored, on a busy
// machine after a second, so a text that they shared would lose what one had added by what the other writes back.
import { browserStorage } from '../../../host/stored/storage'
import type { PlainObject } from '../../../schemas/values'
import type { Waiting } from './changes'

/** Earlier versions kept all changes in one text, under the bare name. `unpack` reads what it held. */
export type Shelf = { name: string; unpack(stored: unknown): PlainObject[] }

// What a full or forbidden storage refused lasts at least as long as the page.
const refused = new Map<string, Waiting>()

const keyOf = ({ name }: Shelf, { at }: Waiting) => `${name}/${at}`

/** Oldest first. */
export function read(...shelves: Shelf[]): Waiting[] {
  const isHere = (key: string) => shelves.some(({ name }) => key.startsWith(`${name}/`))
  const changes = new Map<string, Waiting>()
  try {
    shelves.forEach(takeOver)
    for (const key of browserStorage.keys().filter(isHere)) {
      const change = parse(browserStorage.get(key))
      if (change) changes.set(key, change as Waiting)
    }
  } catch {}
  for (const [key, change] of refused) if (isHere(key)) changes.set(key, change)
  return [...changes.values()].sort((one, other) => one.at - other.at)
}

/** Takes the place of what lay there with the same `at`. */
export function put<Kept extends Waiting>(shelf: Shelf, change: Kept): void {
  refused.set(keyOf(shelf, change), change)
  // There may be room again for the others too.
  for (const [key, one] of refused) {
    try {
      browserStorage.set(key, JSON.stringify(one))
      refused.delete(key)
    } catch {}
  }
}

export function remove(shelf: Shelf, changes: Waiting[]): void {
  for (const change of changes) {
    const key = keyOf(shelf, change)
    refused.delete(key)
    try {
      browserStorage.remove(key)
    } catch {}
  }
}

function takeOver(shelf: Shelf) {
  const text = browserStorage.get(shelf.name)
  if (text === undefined) return
  // First, because a full storage may need the room.
  browserStorage.remove(shelf.name)
  // The oldest versions noted no time, but kept the order.
  for (const [index, change] of shelf.unpack(parse(text)).entries())
    put(shelf, { at: index + Math.random(), ...change } as Waiting)
}

function parse(text = 'null'): unknown {
  try {
    return JSON.parse(text)
  } catch {
    return undefined
  }
}
