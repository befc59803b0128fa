import type { ItemWithLatestEntry } from '../../../base/app/items/adapterTypes'
import type { LatestEntry } from '../../../base/schemas/latest'
import type { ListedItem } from '../../../services/content/catalogue/contentLists'

/** Presents items as their latest episodes. */
export const buildLatestRailItems = (items: readonly ListedItem[], latestById: ReadonlyMap<string, LatestEntry>) =>
  items.flatMap((item): ItemWithLatestEntry | [] => {
    const latest = latestById.get(item._id)
    if (!latest?._id) return []
    const translations = latest.translations?.map(({ name, description }) => ({ l: name, t: description }))
    return {
      ...item,
      name: latest.name,
      images: { ...item.images, ...latest.images },
      ...(translations?.length && { translations }),
      _latest: latest,
    } as ItemWithLatestEntry
  })
