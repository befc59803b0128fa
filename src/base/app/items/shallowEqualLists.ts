/**
 * Compares members with `===`, so equal but separate objects count as different.
 */
export const shallowEqualLists = (one: readonly unknown[], other: readonly unknown[]): boolean =>
  one.length === other.length && one.every((member, index) => member === other[index])
