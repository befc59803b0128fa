/** The first of these names that isn't blank, as it stands; empty without one. */
export const pickImage = (...names: unknown[]): string =>
  names.find((name): name is string => typeof name === 'string' && name.trim() !== '') ?? ''
