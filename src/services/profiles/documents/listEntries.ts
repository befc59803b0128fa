// The entries of a profile's lists of titles: ids or records.

export type ListEntry = string | { _id?: string }

export type ListsByKey = Record<string, ListEntry[] | undefined>

export const idOf = (entry: ListEntry): string => (typeof entry === 'string' ? entry : (entry._id ?? ''))
