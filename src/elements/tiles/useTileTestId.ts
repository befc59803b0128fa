import { slugify } from '../../base/app/testId'

export const useTileTestId = (type: unknown, item: { name?: unknown } | null | undefined) => ({
  typeForTestId: typeof type === 'string' ? type.toLowerCase() : '',
  normalizedItemTitleForTestId: slugify(String(item?.name ?? '')),
})
