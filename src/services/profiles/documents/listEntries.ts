// The entries of favourites and watchings: ids, or records that have one.

export type ListEntry = string | { _id?: string }

export type ListsByKey = Record<string, ListEntry[] | undefined>

export const idOf = (entry: ListEntry): string => (typeof entry === 'string' ? entry : (entry._id ?? ''))
