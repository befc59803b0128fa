import { shallowEqualLists } from '../../../app/items/shallowEqualLists'
import { isPlainObject } from '../../../schemas/values'

/** `next`, made of the parts of `held` wherever they say the same: a document that was read again redraws nothing. */
export function shareStructure<T>(held: unknown, next: T): T {
  if (held === next) return next
  if (Array.isArray(held) && Array.isArray(next)) {
    const list = next.map((member, index) => shareStructure(counterpart(held, member, index), member))
    return (shallowEqualLists(list, held) ? held : list) as T
  }
  if (!isPlainObject(held) || !isPlainObject(next)) return next
  const record = Object.fromEntries(Object.entries(next).map(([key, value]) => [key, shareStructure(held[key], value)]))
  return (Object.keys({ ...held, ...record }).every(key => record[key] === held[key]) ? held : record) as T
}

// Entries move in their list, and are known by their id.
function counterpart(held: unknown[], member: unknown, index: number): unknown {
  const id = isPlainObject(member) ? member._id : undefined
  const hasId = (one: unknown) => isPlainObject(one) && one._id === id
  return id === undefined || hasId(held[index]) ? held[index] : held.find(hasId)
}
