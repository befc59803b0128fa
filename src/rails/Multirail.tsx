// One element that stands for a whole page of rails: one for each category of the type that the screen is about.
import { type ReactNode, useEffect, useMemo, useState } from 'react'
import { getContentAdapter, hasContentAdapter } from '../app/items/contentAdapters'
import { getCorrectName } from '../app/items/itemNames'
import { useNavigationClearance } from '../app/layout/navigationClearance'
import { getRealHeight, getRealWidth, s } from '../app/layout/sizes'
import { useCurrentScreenName } from '../app/routes/currentScreen'
import { useContentStore } from '../app/stores/contentStore'
import { useFocusableLoaderDismiss } from '../components/FocusableLoader'
import { createVisibilityFilter } from '../content/visibleItems'
import { VerticalList } from '../focus/VerticalList'
import { useTopClearanceOwnedAbove } from '../hero/heroCollapse'
import type { RailDescriptor } from '../schemas/descriptor/rail'
import { Rail } from './Rail'
import { MULTIRAIL_TYPES } from './railElements'
import { rowFocusOptions } from './rowFocus'
import { useFirstFocus } from './useFirstFocus'

type MultirailProps = {
  /**
   * Shared by all the rails: they differ in their items, their name and their place.
   */
  styling: RailDescriptor
  /** The element's key, such as "widescreen_multi_rails". */
  railType: string
  componentType?: string
  /** Another number builds the rails anew. */
  refreshNonce?: number
  hasPreferredFocus?: boolean
  /** Stands above the rails and scrolls with them. */
  ListHeaderComponent?: ReactNode
  onFocus?: (item: unknown, styling: RailDescriptor) => void
}

/** Where the focused tile stands in the window. */
const PARK_OFFSET = 120

/**
 * Takes the categories of the screen's type and lays them out as a vertical list, one Rail for
 * each. The rails get their items ready-made through `railData`.
 */
export function Multirail(props: MultirailProps) {
  const {
    styling,
    railType,
    componentType,
    refreshNonce,
    hasPreferredFocus = false,
    ListHeaderComponent,
    onFocus,
  } = props
  const categories = useCategories(useCurrentScreenName(), refreshNonce)
  const clearance = useNavigationClearance()
  // Zero if something above has already kept clear of the navigation, or the space would be
  // counted twice.
  const top = useTopClearanceOwnedAbove() ? 0 : clearance.top
  const dismissLoader = useFocusableLoaderDismiss()
  // Without categories no rail is mounted that could take the focus over from the loader, so it is
  // dismissed from here.
  useEffect(() => {
    if (categories.length === 0) dismissLoader()
  }, [categories, dismissLoader])

  const firstFocus = useFirstFocus(hasPreferredFocus)
  // The layout passes `false` when there is no hero, which must not count as a header.
  const hasHero = Boolean(ListHeaderComponent)
  // A hero begins at the very top, so the padding is for a list without one. The token for the
  // first focus goes to row 0 alone, and an unknown element key is drawn as "Widescreen".
  return (
    <VerticalList
      data={categories}
      keyExtractor={category => category.key}
      viewportOffset={top + s(PARK_OFFSET)}
      style={{ width: getRealWidth(), height: getRealHeight() }}
      contentContainerStyle={{ paddingTop: hasHero ? 0 : top + s(30) }}
      ListHeaderComponent={ListHeaderComponent}
      renderItem={({ item: category, index, isLast }) => (
        <Rail
          styling={styling}
          railType={MULTIRAIL_TYPES[railType] ?? 'Widescreen'}
          railIndex={index}
          railData={category.items}
          categoryName={category.name}
          componentType={componentType}
          isLast={isLast}
          {...rowFocusOptions(index, isLast, hasHero)}
          initialFocusToken={index === 0 ? firstFocus : undefined}
          onFocus={onFocus}
        />
      )}
    />
  )
}

/** The categories that have something for the current profile. */
function useCategories(screenName: string, refreshNonce: number | undefined) {
  const loadedAt = useContentStore(state => state.dataLoadedTimestamp)
  // Keeps the name from the first render: the current screen may become another one while this
  // page is still mounted, and its rails must not change with it.
  const [type] = useState(screenName)
  // The time of loading and the nonce aren't read inside. They are dependencies only so that new
  // data or a refresh computes the list again.
  return useMemo(() => {
    if (!hasContentAdapter(type)) return []
    const isVisible = createVisibilityFilter()
    // The index in a key is taken before empty categories are dropped. If category 0 is empty and
    // category 1 has no id, the first row is "category-1", and it keeps that key once category 0
    // fills up.
    return getContentAdapter(type)
      .getHydratedBundles()
      .categories.map((category, index) => ({
        key: category.category_id ?? `category-${index}`,
        name: getCorrectName(category),
        items: category.items.filter(isVisible),
      }))
      .filter(({ items }) => items.length > 0)
  }, [type, loadedAt, refreshNonce])
}
