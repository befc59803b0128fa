// Gives each item of a list a unique key.

export function uniqueKeys<T>(data: readonly T[], keyOf?: (item: T, index: number) => string | undefined): string[] {
  const used = new Set<string>()
  return data.map((item, index) => {
    // An undefined result of `keyOf` falls back to the item's own id.
    const baseKey = keyOf?.(item, index) ?? idOf(item)
    // Two items with the id `a`, then one without an id, get `a`, `a#1` and `#2`.
    const key = baseKey === undefined ? `#${index}` : used.has(baseKey) ? `${baseKey}#${index}` : baseKey
    used.add(key)
    return key
  })
}

function idOf(item: unknown): string | undefined {
  if (typeof item === 'string') return item
  const record = item as { _id?: unknown; id?: unknown } | null
  // `_id` wins over `id`, and a null item has neither.
  const id = record?._id ?? record?.id
  return typeof id === 'string' || typeof id === 'number' ? String(id) : undefined
}
