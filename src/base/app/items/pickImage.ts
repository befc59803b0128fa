/** The first image name that isn't blank, or an empty string. */
export const pickImage = (...names: unknown[]): string =>
  names.find((name): name is string => typeof name === 'string' && name.trim() !== '') ?? ''

type WithImages = { images?: Partial<Record<string, string>> | null }

const SHAPES = ['widescreen', 'background', 'square', 'poster']

/** The image of the first title that has one, chosen in the order of `SHAPES`. */
export const pickTitleImage = (...titles: WithImages[]): string | undefined =>
  titles.flatMap(({ images }) => SHAPES.map(shape => images?.[shape])).find(Boolean)
