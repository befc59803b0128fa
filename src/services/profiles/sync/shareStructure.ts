import { shallowEqualLists } from '../../../base/app/items/shallowEqualLists'
import { isPlainObject } from '../../../base/schemas/values'

/** Returns `next` with the objects of `previous` where they are equal, to avoid re-renders. */
export function shareStructure<T>(previous: unknown, next: T): T {
  if (previous === next) return next
  if (Array.isArray(previous) && Array.isArray(next)) {
    const list = next.map((member, index) => shareStructure(counterpart(previous, member, index), member))
    return (shallowEqualLists(list, previous) ? previous : list) as T
  }
  if (!isPlainObject(previous) || !isPlainObject(next)) return next
  const record = Object.fromEntries(
    Object.entries(next).map(([key, value]) => [key, shareStructure(previous[key], value)]),
  )
  return (Object.keys({ ...previous, ...record }).every(key => record[key] === previous[key]) ? previous : record) as T
}

// Returns the previous version of a list's member, which is also found if it has an `_id` and has moved.
function counterpart(previous: unknown[], member: unknown, index: number): unknown {
  const id = isPlainObject(member) ? member._id : undefined
  const hasId = (one: unknown) => isPlainObject(one) && one._id === id
  return id === undefined || hasId(previous[index]) ? previous[index] : previous.find(hasId)
}
