/*
 * Draws one rail of tiles, from the pending state to the loaded row. `Rail` settles the styling
 * and wraps the row in a lazy boundary with a placeholder. Once the data is no longer pending,
 * `LoadedRail` obtains the entries and the tile component, and `renderItem` draws each entry as a
 * head button or a tile. The shared `rail` object gives the press handlers their context, while
 * callbacks tell the parent about focus and content.
 */
import { useCallback, useEffect, useId, useMemo } from 'react'
import { isHandheld, isPhone } from '../../base/app/device/platform'
import { hasContentAdapter } from '../../base/app/items/contentAdapters'
import { memo } from '../../base/app/layout/layoutMemo'
import { useCurrentScreenName, useCurrentScreenType } from '../../base/app/routes/currentScreen'
import type { RailDescriptor } from '../../base/schemas/descriptor/rail'
import { RailButton } from '../../kit/components/buttons/RailButton'
import type { FirstFocusToken } from '../../kit/components/Pressable'
import type { CellInfo } from '../../kit/focus/lists/ItemSizeEvaluator'
import type { Direction } from '../../kit/focus/nodes'
import type { ListedItem } from '../../services/content/catalogue/contentLists'
import { isMobileOnlyContentType } from '../../services/content/catalogue/profileLists'
import { usePressGates } from '../commerce/usePressGates'
import { isPersonKind, listTypeOf } from './elements'
import { LazyRow } from './frame/LazyRow'
import { isSnapping } from './frame/listSettings'
import { RailPlaceholder } from './frame/RailPlaceholder'
import { type RailNeighbours, RailWrapper, showsEmptyRails } from './frame/RailWrapper'
import { hasRealRailContent, isRailHeadButton, isRealContent, PENDING_ENTRIES, type RailEntry } from './items/entries'
import { type RailEntriesRequest, useRailEntries } from './items/useRailEntries'
import { openOverviewPage, pressHeadButton } from './press/headButtons'
import { pressTile } from './press/pressTile'
import { useQuickMenu } from './press/useQuickMenu'
import { peopleStyling, pressPerson } from './special/peopleRails'
import { useRailTiles } from './tiles'

type RailProps = RailEntriesRequest &
  RailNeighbours & {
    railIndex: number
    isLast?: boolean
    /** The rail's name in usage reports. */
    componentType?: string
    initialFocusToken?: FirstFocusToken
    /** Called when a tile or a button of the rail gets the focus. */
    onFocus?: (item: unknown, styling: RailDescriptor) => void
    /**
     * The second argument is true when the focused rail has no entries at all.
     */
    onFocusRail?: (event: undefined, isEmpty: boolean) => void
    onBlurRail?: (direction: Direction | undefined) => void
    /**
     * Receives false for an unsupported rail too, even if it has entries.
     */
    onDataChange?: (hasContent: boolean) => void
  }

/**
 * Rails of people are supported on each device, and phones support each rail. On other devices a
 * rail is refused if its list type is for mobile devices only.
 */
export const isRailSupported = (railType: string, styling: RailDescriptor): boolean =>
  isPersonKind(railType) || isPhone() || !isMobileOnlyContentType(listTypeOf(styling))

export const Rail = memo(function Rail(props: RailProps) {
  const { railType, styling: givenStyling } = props
  // Memoised because `rail` and `renderItem` further down depend on the identity of the styling.
  const styling = useMemo(
    () => (isPersonKind(railType) ? peopleStyling(railType, givenStyling) : givenStyling),
    [railType, givenStyling],
  )
  const { railFocusKey, railIndex, isLast, initialFocusToken, railData } = props
  // Pending data gets a placeholder because its length is still unknown. Missing data or an empty
  // list gets none, so no space is reserved for a rail that may stay empty.
  const needsPlaceholder =
    isHandheld() && isRailSupported(railType, styling) && (railData === PENDING_ENTRIES || railData?.length)
  // The same element serves as the fallback while code loads and as the content while data is
  // pending, so the row looks alike in both phases.
  const placeholder = needsPlaceholder ? <RailPlaceholder {...{ railType, styling, railIndex, isLast }} /> : undefined
  return (
    <LazyRow focusKey={railFocusKey} takesFirstFocus={initialFocusToken?.value} placeholder={placeholder}>
      {railData === PENDING_ENTRIES ? placeholder : <LoadedRail {...props} styling={styling} />}
    </LazyRow>
  )
})

/**
 * Mounted once `railData` is no longer pending. The early return comes after the hooks, so their
 * order stays fixed and `onDataChange` is called even when nothing is drawn.
 */
function LoadedRail(props: RailProps) {
  const { styling, railType, railIndex, componentType, category, contentId } = props
  const { initialFocusToken, onFocus, onFocusRail, onDataChange } = props
  const screenName = useCurrentScreenName()
  const entries = useRailEntries(props)
  const isSupported = isRailSupported(railType, styling)
  // Stricter than `isEmpty` below, which counts entries of every kind and ignores whether the rail
  // is supported.
  const hasContent = isSupported && hasRealRailContent(entries)
  useEffect(() => onDataChange?.(hasContent), [onDataChange, hasContent])

  // The ID from `useId` keeps the focus keys of two mounted rails apart even if their type and
  // index are equal. A given `railFocusKey` takes precedence.
  const defaultKey = `${railType}-${railIndex}-${useId()}`
  const railKey = props.railFocusKey ?? defaultKey
  const { Tile, drawnKind, sizing } = useRailTiles(railType, styling, screenName)
  const { gates, dialog } = usePressGates()
  const { quickMenu, openQuickMenu } = useQuickMenu()
  const screen = useCurrentScreenType()
  // A new object here would also renew `renderItem`, so it is rebuilt just when one of its inputs
  // changes.
  const rail = useMemo(
    () => ({ styling, screenName, screen, componentType, category, categoryName: category?.name, contentId, gates }),
    [styling, screenName, screen, componentType, category, contentId, gates],
  )

  const renderItem = useCallback(
    ({ item: entry, index }: CellInfo<RailEntry>) => {
      const focusKey = `${railKey}-${index}`
      // The token goes to the first cell alone, whether that is a head button or a tile.
      const firstFocus = index === 0 ? initialFocusToken : undefined
      if (isRailHeadButton(entry)) {
        // A focused head button reports the first real entry in its place, because the button
        // itself is no content. Without such an entry, nothing is reported.
        const first = entries.find(isRealContent)
        return (
          <RailButton
            buttonType={entry.type}
            styling={styling}
            sizing={sizing}
            focusKey={focusKey}
            hasPreferredFocus={firstFocus}
            onFocus={() => first && onFocus?.(first, withoutHeroLink(styling))}
            onEnter={() => pressHeadButton(entry, rail)}
          />
        )
      }
      const item = entry as ListedItem
      const isPerson = isPersonKind(railType)
      // The tile's index leaves out the head buttons in front. With two buttons, the entry at
      // index 2 becomes tile 0, although its focus key still ends in 2. A long press needs an
      // available quick menu and a content adapter for the item's type, and people never get one.
      return (
        <Tile
          item={item}
          index={index - entries.findIndex(one => !isRailHeadButton(one))}
          styling={styling}
          sizing={sizing}
          elementType="Rails"
          hideTranslation={railType === 'Player' || railType === 'Rectangle'}
          focusOptions={{ focusKey }}
          initialFocusToken={firstFocus}
          onFocus={() => onFocus?.(entry, styling)}
          onPress={() => (isPerson ? pressPerson(entry, railType, styling) : pressTile(entry, rail))}
          onLongPress={
            openQuickMenu && !isPerson && hasContentAdapter(item._contentType) ? () => openQuickMenu(item) : undefined
          }
        />
      )
    },
    [Tile, railType, sizing, styling, entries, railKey, rail, initialFocusToken, onFocus, openQuickMenu],
  )

  const isEmpty = entries.length === 0
  // An unsupported rail is never drawn. An empty one is drawn just on screens that show empty
  // rails.
  if (!isSupported || (isEmpty && !showsEmptyRails(screenName))) return null
  return (
    <>
      <RailWrapper
        railsType={drawnKind}
        sizing={sizing}
        snaps={isSnapping(railType)}
        screenName={screenName}
        styling={styling}
        data={entries}
        renderItem={renderItem}
        railIndex={railIndex}
        isLast={props.isLast}
        multirail={category !== undefined}
        categoryName={category?.name}
        // Rails of people have no overview page.
        openOverviewPage={isPersonKind(railType) ? undefined : () => openOverviewPage(rail)}
        railFocusKey={props.railFocusKey}
        railNextFocusUp={props.railNextFocusUp}
        railNextFocusDown={props.railNextFocusDown}
        nextFocusLeft={props.nextFocusLeft}
        onFocus={() => onFocusRail?.(undefined, isEmpty)}
        onBlur={props.onBlurRail}
      />
      {dialog}
      {quickMenu}
    </>
  )
}

/** Hides the link preview while a button at the rail's start has the focus. */
const withoutHeroLink = (styling: RailDescriptor): RailDescriptor => ({
  ...styling,
  content: { ...styling.content, link_to_hero: false },
})
