import type { ItemWithLatestEntry } from '../../../base/app/items/adapterTypes'

export const getLatestEntry = (item: ItemWithLatestEntry) => item._latest

type Child = { _id?: string; number?: unknown }

/** Finds a child by its id, otherwise by its number. Returns -1 if there is none. */
export function findChildIndexByIdOrNumber(
  children: readonly Child[] | null | undefined,
  { id, number }: { id?: string; number?: unknown } = {},
): number {
  const list = children ?? []
  const byId = id ? list.findIndex(({ _id }) => _id === id) : -1
  if (byId >= 0 || (number ?? '') === '') return byId
  return list.findIndex(child => (child.number ?? '') !== '' && String(child.number) === String(number))
}
