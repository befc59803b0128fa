// One element that stands for a whole page of rails: one for each category of the type that the screen is about.
import { type ReactNode, useEffect, useMemo, useState } from 'react'
import { getContentAdapter, hasContentAdapter } from '../../app/items/contentAdapters'
import { getCorrectName } from '../../app/items/itemNames'
import { useNavigationClearance } from '../../app/layout/navigationClearance'
import { getRealHeight, getRealWidth, s } from '../../app/layout/sizes'
import { useCurrentScreenName } from '../../app/routes/currentScreen'
import { useContentStore } from '../../app/stores/contentStore'
import { useProfileStore } from '../../app/stores/profileStore'
import { useFocusableLoaderDismiss } from '../../components/FocusableLoader'
import { createVisibilityFilter } from '../../content/visibleItems'
import { ErrorBoundary } from '../../focus/ErrorBoundary'
import { VerticalList } from '../../focus/lists/VerticalList'
import { useTopClearanceOwnedAbove } from '../../hero/heroCollapse'
import type { RailDescriptor } from '../../schemas/descriptor/rail'
import { viewerOf } from '../items/viewer'
import { Rail } from '../Rail'
import { MULTIRAIL_TYPES } from '../railElements'
import { rowFocusOptions } from '../rowFocus'
import { useFirstFocus } from '../useFirstFocus'
import { useWithoutFailedFirst } from '../useWithoutFailedFirst'

type MultirailProps = {
  styling: RailDescriptor
  /** The element's key, such as "widescreen_multi_rails". */
  railType: string
  componentType?: string
  /** Another number builds the rails anew. */
  refreshNonce?: number
  hasPreferredFocus?: boolean
  /** Stands above the rails and scrolls with them. */
  ListHeaderComponent?: ReactNode
  /** The header is drawn anew only when this changes. */
  extraData?: unknown
  onFocus?: (item: unknown, styling: RailDescriptor) => void
}

/** Where the focused tile stands in the window. */
const PARK_OFFSET = 120

const keyOf = (category: { key: string }) => category.key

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
  const [type] = useState(useCurrentScreenName())
  const { rows: categories, onFailure } = useWithoutFailedFirst(useCategories(type, refreshNonce), keyOf)
  const railStyling = useMemo(() => withListType(styling, type), [styling, type])
  const clearance = useNavigationClearance()
  const top = useTopClearanceOwnedAbove() ? 0 : clearance.top
  const dismissLoader = useFocusableLoaderDismiss()
  const hasHero = Boolean(ListHeaderComponent)
  useEffect(() => {
    if (categories.length === 0 && !hasHero) dismissLoader()
  }, [categories, hasHero, dismissLoader])

  const firstFocus = useFirstFocus(hasPreferredFocus)
  return (
    <VerticalList
      data={categories}
      extraData={props.extraData}
      keyExtractor={keyOf}
      viewportOffset={top + s(PARK_OFFSET)}
      style={{ width: getRealWidth(), height: getRealHeight() }}
      contentContainerStyle={{ paddingTop: hasHero ? 0 : top + s(30) }}
      ListHeaderComponent={ListHeaderComponent}
      renderItem={({ item: category, index, isLast }) => (
        <ErrorBoundary place="element" resetKey={category} onError={() => onFailure(category)}>
          <Rail
            multirail
            styling={railStyling}
            railType={MULTIRAIL_TYPES[railType] ?? 'Widescreen'}
            railIndex={index}
            categoryData={category.items}
            categoryName={category.name}
            componentType={componentType}
            isLast={isLast}
            {...rowFocusOptions(index, isLast, hasHero)}
            initialFocusToken={index === 0 ? firstFocus : undefined}
            onFocus={onFocus}
          />
        </ErrorBoundary>
      )}
    />
  )
}

/** The items are those of the screen's type, whatever the element's record says. */
function withListType(styling: RailDescriptor, type: string): RailDescriptor {
  if (!hasContentAdapter(type)) return styling
  const list = { ...styling.content?.list, type: getContentAdapter(type).type }
  return { ...styling, content: { ...styling.content, list } } as RailDescriptor
}

/** The categories that have something for the current profile. */
function useCategories(type: string, refreshNonce: number | undefined) {
  const viewer = useProfileStore(viewerOf)
  const loadedAt = useContentStore(state => state.dataLoadedTimestamp)
  // biome-ignore lint/correctness/useExhaustiveDependencies: they tell that other items are to be shown now
  return useMemo(() => {
    if (!hasContentAdapter(type)) return []
    const isVisible = createVisibilityFilter()
    return getContentAdapter(type)
      .getHydratedBundles()
      .categories.map((category, index) => ({
        key: category.category_id ?? `category-${index}`,
        name: getCorrectName(category),
        items: category.items.filter(isVisible),
      }))
      .filter(({ items }) => items.length > 0)
  }, [type, loadedAt, viewer, refreshNonce])
}
