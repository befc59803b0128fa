// Stores each change on the device under its own key. In a shared entry, one tab could overwrite the changes of
// another.
import { browserStorage } from '../../../base/host/stored/storage'
import type { PlainObject } from '../../../base/schemas/values'
import type { PendingChange } from './changes'

/**
 * Changes whose keys share a prefix. Older clients stored some groups as one entry under `name`, which `unpack`
 * converts.
 */
export type ChangeGroup = { name: string; unpack?(stored: unknown): PlainObject[] }

// Changes that a full or disabled storage has rejected.
const rejected = new Map<string, PendingChange>()

const keyOf = ({ name }: ChangeGroup, { at }: PendingChange) => `${name}/${at}`

/** Returns the changes of the groups, oldest first. */
export function readStoredChanges(...groups: ChangeGroup[]): PendingChange[] {
  const isInGroups = (key: string) => groups.some(({ name }) => key.startsWith(`${name}/`))
  const changes = new Map<string, PendingChange>()
  try {
    groups.forEach(migrateLegacyEntry)
    for (const key of browserStorage.keys().filter(isInGroups)) {
      const change = parse(browserStorage.get(key))
      if (change) changes.set(key, change as PendingChange)
    }
  } catch {}
  for (const [key, change] of rejected) if (isInGroups(key)) changes.set(key, change)
  return [...changes.values()].sort((one, other) => one.at - other.at)
}

/** Replaces the stored change with the same `at`, if there is one. */
export function storeChange<Change extends PendingChange>(group: ChangeGroup, change: Change): void {
  rejected.set(keyOf(group, change), change)
  // Changes that the storage has rejected before are retried too.
  for (const [key, one] of rejected) {
    try {
      browserStorage.set(key, JSON.stringify(one))
      rejected.delete(key)
    } catch {}
  }
}

export function removeStoredChanges(group: ChangeGroup, changes: PendingChange[]): void {
  for (const change of changes) {
    const key = keyOf(group, change)
    rejected.delete(key)
    try {
      browserStorage.remove(key)
    } catch {}
  }
}

function migrateLegacyEntry(group: ChangeGroup) {
  const text = group.unpack && browserStorage.get(group.name)
  if (text === undefined) return
  // The legacy entry is removed first, because a full storage may need its space for the converted changes.
  browserStorage.remove(group.name)
  // A legacy change may have no time, so its index serves as one.
  for (const [index, change] of group.unpack!(parse(text)).entries())
    storeChange(group, { at: index + Math.random(), ...change } as PendingChange)
}

function parse(text = 'null'): unknown {
  try {
    return JSON.parse(text)
  } catch {
    return undefined
  }
}
