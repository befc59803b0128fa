// The rails of a multirail: the categories of a type that have something for the current profile.
import { useMemo } from 'react'
import { SHOW_MORE_ITEM_THRESHOLD } from '../../app/constants'
import { isPhone } from '../../app/device/platform'
import { getContentAdapter, hasContentAdapter } from '../../app/items/contentAdapters'
import { getCorrectName } from '../../app/items/itemNames'
import { useContentStore } from '../../app/stores/contentStore'
import { useProfileStore } from '../../app/stores/profileStore'
import { viewerKey } from '../../app/stores/viewer'
import { useTranslation } from '../../app/texts/useTranslation'
import { createVisibilityFilter } from '../../content/visibleItems'
import type { ContentItem } from '../../schemas/contentItem'
import type { RailDescriptor } from '../../schemas/descriptor/rail'
import { MORE_BUTTON, type RailEntries } from '../items/entries'

/** `entries`: its items, or the first of them behind the way to all. */
export type CategoryRow = { key: string; name: string; items: readonly ContentItem[]; entries: RailEntries }

/** What tells a category from the others of its type. */
export const categoryKey = ({ category_id }: { category_id?: string }, index: number): string =>
  category_id || `category-${index}`

function categoryRowsOf(type: string, styling: RailDescriptor): CategoryRow[] {
  if (!hasContentAdapter(type)) return []
  const isVisible = createVisibilityFilter()
  // A phone has the way to all items in the rail's header.
  const isCut = styling.content?.list?.enable_overview && !isPhone()
  return getContentAdapter(type)
    .getHydratedBundles()
    .categories.map((category, index) => {
      const items = category.items.filter(isVisible)
      const key = categoryKey(category, index)
      return { key, name: getCorrectName(category), items, entries: isCut ? truncateWithMoreButton(items) : items }
    })
    .filter(({ items }) => items.length > 0)
}

/** Another `refreshNonce` reads them again. */
export function useCategoryRows(type: string, styling: RailDescriptor, refreshNonce?: number): CategoryRow[] {
  const viewer = useProfileStore(viewerKey)
  const loadedAt = useContentStore(state => state.dataLoadedTimestamp)
  // Their names may come late. For another size the rows stay: the page is scrolled along them.
  const translate = useTranslation()
  // biome-ignore lint/correctness/useExhaustiveDependencies: they tell that other items or names are to be shown now
  return useMemo(() => categoryRowsOf(type, styling), [type, styling, loadedAt, viewer, refreshNonce, translate])
}

export const truncateWithMoreButton = (items: RailEntries): RailEntries =>
  items.length > SHOW_MORE_ITEM_THRESHOLD ? [MORE_BUTTON, ...items.slice(0, SHOW_MORE_ITEM_THRESHOLD)] : items

/** The items are those of the screen's type, whatever the element's record says. */
export function withListType(styling: RailDescriptor, type: string): RailDescriptor {
  if (!hasContentAdapter(type)) return styling
  const list = { ...styling.content?.list, type: getContentAdapter(type).type }
  return { ...styling, content: { ...styling.content, list } } as RailDescriptor
}
