// Where changes lie on the device: each under a key of its own. Tabs hear late of what another has stored, on a busy
// machine after a second, so a text that they shared would lose what one had added by what the other writes back.
import { browserStorage } from '../../../host/stored/storage'
import type { PlainObject } from '../../../schemas/values'
import type { PendingChange } from './changes'

/** Older clients kept some groups in one text, under the bare name. `unpack` reads what it held. */
export type ChangeGroup = { name: string; unpack?(stored: unknown): PlainObject[] }

// What a full or forbidden storage refused lasts at least as long as the page.
const refused = new Map<string, PendingChange>()

const keyOf = ({ name }: ChangeGroup, { at }: PendingChange) => `${name}/${at}`

/** Oldest first. */
export function readStored(...groups: ChangeGroup[]): PendingChange[] {
  const isHere = (key: string) => groups.some(({ name }) => key.startsWith(`${name}/`))
  const changes = new Map<string, PendingChange>()
  try {
    groups.forEach(takeOver)
    for (const key of browserStorage.keys().filter(isHere)) {
      const change = parse(browserStorage.get(key))
      if (change) changes.set(key, change as PendingChange)
    }
  } catch {}
  for (const [key, change] of refused) if (isHere(key)) changes.set(key, change)
  return [...changes.values()].sort((one, other) => one.at - other.at)
}

/** Takes the place of what lay there with the same `at`. */
export function putStored<Kept extends PendingChange>(group: ChangeGroup, change: Kept): void {
  refused.set(keyOf(group, change), change)
  // There may be room again for the others too.
  for (const [key, one] of refused) {
    try {
      browserStorage.set(key, JSON.stringify(one))
      refused.delete(key)
    } catch {}
  }
}

export function removeStored(group: ChangeGroup, changes: PendingChange[]): void {
  for (const change of changes) {
    const key = keyOf(group, change)
    refused.delete(key)
    try {
      browserStorage.remove(key)
    } catch {}
  }
}

function takeOver(group: ChangeGroup) {
  const text = group.unpack && browserStorage.get(group.name)
  if (text === undefined) return
  // First, because a full storage may need the room.
  browserStorage.remove(group.name)
  // They noted no time, but kept the order.
  for (const [index, change] of group.unpack!(parse(text)).entries())
    putStored(group, { at: index + Math.random(), ...change } as PendingChange)
}

function parse(text = 'null'): unknown {
  try {
    return JSON.parse(text)
  } catch {
    return undefined
  }
}
