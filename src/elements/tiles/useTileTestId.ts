import { slugify } from '../../base/app/testId'

/** The parts of a tile's test ids that follow from its title. */
export const useTileTestId = (type: unknown, item: { name?: unknown } | null | undefined) => ({
  typeForTestId: typeof type === 'string' ? type.toLowerCase() : '',
  normalizedItemTitleForTestId: slugify(String(item?.name ?? '')),
})
