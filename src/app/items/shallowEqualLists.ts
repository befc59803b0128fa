/** Whether both hold the very same members in the same order. */
export const shallowEqualLists = (one: readonly unknown[], other: readonly unknown[]): boolean =>
  one.length === other.length && one.every((member, at) => member === other[at])
