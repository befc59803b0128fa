// The newest child of an item in a rail of latest episodes, and its place among all children.
import type { ItemWithLatestEntry } from '../../app/items/adapterTypes'

export const getLatestEntry = (item: ItemWithLatestEntry) => item._latest

type Child = { _id?: string; number?: unknown }

/** By id, else by number. -1 when no child is meant. */
export function findChildIndexByIdOrNumber(
  children: readonly Child[] | null | undefined,
  { id, number }: { id?: string; number?: unknown } = {},
): number {
  const list = children ?? []
  const byId = id ? list.findIndex(({ _id }) => _id === id) : -1
  if (byId >= 0 || (number ?? '') === '') return byId
  return list.findIndex(child => (child.number ?? '') !== '' && String(child.number) === String(number))
}
