// The rails of a multirail: the categories of a type that have items for the current profile.
import { useMemo } from 'react'
import { SHOW_MORE_ITEM_THRESHOLD } from '../../../base/app/constants'
import { isPhone } from '../../../base/app/device/platform'
import { findContentAdapter, getContentAdapter, hasContentAdapter } from '../../../base/app/items/contentAdapters'
import { getCorrectName } from '../../../base/app/items/itemNames'
import { isOwnCategory } from '../../../base/app/stores/catalogueIngest'
import { useContentStore } from '../../../base/app/stores/contentStore'
import { useProfileStore } from '../../../base/app/stores/profileStore'
import { viewerKey } from '../../../base/app/stores/viewer'
import { useTranslation } from '../../../base/app/texts/useTranslation'
import type { ContentItem } from '../../../base/schemas/contentItem'
import type { RailDescriptor } from '../../../base/schemas/descriptor/rail'
import { createVisibilityFilter } from '../../../services/content/visibleItems'
import { MORE_BUTTON, type RailEntries } from '../items/entries'

/** `entries` contains all items, or the overview button and the first items. */
export type CategoryRow = { key: string; name: string; items: readonly ContentItem[]; entries: RailEntries }

export const categoryKey = ({ category_id }: { category_id?: string }, index: number): string =>
  category_id || `category-${index}`

function categoryRowsOf(type: string, styling: RailDescriptor): CategoryRow[] {
  if (!hasContentAdapter(type)) return []
  const isVisible = createVisibilityFilter()
  // On phones, the rows contain all items, because the overview button is in the rail's header.
  const isTruncated = styling.content?.list?.enable_overview && !isPhone()
  return getContentAdapter(type)
    .getHydratedBundles()
    .categories.map((category, index) => {
      const items = category.items.filter(isVisible)
      const key = categoryKey(category, index)
      return {
        key,
        name: getCorrectName(category),
        items,
        entries: isTruncated ? truncateWithMoreButton(items) : items,
      }
    })
    .filter(({ items }) => items.length > 0)
}

const hasOperatorsCategories = (type: string) =>
  findContentAdapter(type)
    ?.getBundleCategories()
    .some(category => !isOwnCategory(category)) === true

/** A new `refreshNonce` reads the categories again. */
export function useCategoryRows(type: string, styling: RailDescriptor, refreshNonce?: number): CategoryRow[] {
  const viewer = useProfileStore(viewerKey)
  const loadedAt = useContentStore(state => state.dataLoadedTimestamp)
  // After an outage, this type may load before the rest of the catalogue, without a new `loadedAt`.
  const hasLoaded = useContentStore(() => hasOperatorsCategories(type))
  // `translate` updates the rows when the texts of their names load late.
  const translate = useTranslation()
  // biome-ignore lint/correctness/useExhaustiveDependencies: these change the items or their names
  return useMemo(
    () => categoryRowsOf(type, styling),
    [type, styling, loadedAt, hasLoaded, viewer, refreshNonce, translate],
  )
}

export const truncateWithMoreButton = (items: RailEntries): RailEntries =>
  items.length > SHOW_MORE_ITEM_THRESHOLD ? [MORE_BUTTON, ...items.slice(0, SHOW_MORE_ITEM_THRESHOLD)] : items

/** Sets the list type to the content type of the screen, if it has one. */
export function withListType(styling: RailDescriptor, type: string): RailDescriptor {
  if (!hasContentAdapter(type)) return styling
  const list = { ...styling.content?.list, type: getContentAdapter(type).type }
  return { ...styling, content: { ...styling.content, list } } as RailDescriptor
}
