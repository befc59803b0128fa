// The rails of a multirail: the categories of a type that have something for the current profile.
import { SHOW_MORE_ITEM_THRESHOLD } from '../../app/constants'
import { isPhone } from '../../app/device/platform'
import { getContentAdapter, hasContentAdapter } from '../../app/items/contentAdapters'
import { getCorrectName } from '../../app/items/itemNames'
import { createVisibilityFilter } from '../../content/visibleItems'
import type { RailDescriptor } from '../../schemas/descriptor/rail'
import type { HeadItem, RailEntries } from '../items/entries'

export type CategoryRow = { key: string; name: string; entries: RailEntries }

export function categoryRowsOf(type: string, styling: RailDescriptor): CategoryRow[] {
  if (!hasContentAdapter(type)) return []
  const isVisible = createVisibilityFilter()
  // A phone has the way to all items in the rail's header.
  const isCut = styling.content?.list?.enable_overview && !isPhone()
  return getContentAdapter(type)
    .getHydratedBundles()
    .categories.map((category, index) => {
      const items = category.items.filter(isVisible)
      const key = category.category_id || `category-${index}`
      return { key, name: getCorrectName(category), entries: isCut ? cutBehindMore(items) : items }
    })
    .filter(({ entries }) => entries.length > 0)
}

export function cutBehindMore(items: RailEntries): RailEntries {
  if (items.length <= SHOW_MORE_ITEM_THRESHOLD) return items
  const more: HeadItem = { type: 'More', fullData: items }
  return [more, ...items.slice(0, SHOW_MORE_ITEM_THRESHOLD)]
}

/** The items are those of the screen's type, whatever the element's record says. */
export function withListType(styling: RailDescriptor, type: string): RailDescriptor {
  if (!hasContentAdapter(type)) return styling
  const list = { ...styling.content?.list, type: getContentAdapter(type).type }
  return { ...styling, content: { ...styling.content, list } } as RailDescriptor
}
