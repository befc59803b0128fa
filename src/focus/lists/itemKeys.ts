// What makes an item of a list the same after a reload: the key that the list gives it, else its own id.

export function uniqueKeys<T>(data: readonly T[], keyOf?: (item: T, index: number) => string | undefined): string[] {
  const used = new Set<string>()
  return data.map((item, index) => {
    const own = keyOf?.(item, index) ?? idOf(item)
    const key = own === undefined ? `#${index}` : used.has(own) ? `${own}#${index}` : own
    used.add(key)
    return key
  })
}

function idOf(item: unknown): string | undefined {
  if (typeof item === 'string') return item
  const record = item as { _id?: unknown; id?: unknown } | null
  const id = record?._id ?? record?.id
  return typeof id === 'string' || typeof id === 'number' ? String(id) : undefined
}
