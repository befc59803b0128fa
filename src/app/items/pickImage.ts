/** The first of these names that isn't blank, as it stands; empty without one. */
export const pickImage = (...names: unknown[]): string =>
  names.find((name): name is string => typeof name === 'string' && name.trim() !== '') ?? ''

type Pictured = { images?: Partial<Record<string, string>> | null }

const SHAPES = ['widescreen', 'background', 'square', 'poster']

/** The first picture that one of these titles has, a wide one if there is any. */
export const pickTitleImage = (...titles: Pictured[]): string | undefined =>
  titles.flatMap(({ images }) => SHAPES.map(shape => images?.[shape])).find(Boolean)
