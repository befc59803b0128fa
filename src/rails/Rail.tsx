// One row of tiles. The focus moves through it without its knowing: nothing here is drawn again for a move.

import { useCallback, useEffect, useId, useMemo } from 'react'
import { isHandheld, isPhone } from '../app/device/platform'
import { hasContentAdapter } from '../app/items/contentAdapters'
import { memo } from '../app/layout/layoutMemo'
import { useCurrentScreenName, useCurrentScreenType } from '../app/routes/currentScreen'
import { usePressGates } from '../commerce/usePressGates'
import { RailButton } from '../components/buttons/RailButton'
import type { FocusToken } from '../components/Pressable'
import type { ListedItem } from '../content/catalogue/contentLists'
import { isMobileOnlyContentType } from '../content/catalogue/profileLists'
import type { CellInfo } from '../focus/lists/ItemSizeEvaluator'
import type { Direction } from '../focus/nodes'
import type { RailDescriptor } from '../schemas/descriptor/rail'
import { LazyRow } from './frame/LazyRow'
import { isSnapping } from './frame/listSettings'
import { RailPlaceholder } from './frame/RailPlaceholder'
import { type RailNeighbours, RailWrapper, showsEmptyRails } from './frame/RailWrapper'
import { hasRealRailContent, isRailHeadButton, isRealContent, PENDING_ENTRIES, type RailEntry } from './items/entries'
import { type RailEntriesRequest, useRailEntries } from './items/useRailEntries'
import { openOverviewPage, pressHeadButton } from './press/headButtons'
import { pressTile } from './press/pressTile'
import { useQuickMenu } from './press/useQuickMenu'
import { isPersonKind, listTypeOf } from './railElements'
import { useRailTiles } from './railTiles'
import { peopleStyling, pressPerson } from './special/peopleRails'

type RailProps = RailEntriesRequest &
  RailNeighbours & {
    /** Its row on the page. */
    railIndex: number
    isLast?: boolean
    /** What usage reports call the rail. */
    componentType?: string
    /**
     * Meant for the entry at index 0, be it a button or a tile. Its value also tells the frame
     * that this row takes the page's first focus.
     */
    initialFocusToken?: FocusToken
    /** A tile got the focus. */
    onFocus?: (item: unknown, styling: RailDescriptor) => void
    /** The focus entered the rail. The focus layer has no event to give. */
    onFocusRail?: (event: undefined, isEmpty: boolean) => void
    onBlurRail?: (direction: Direction | undefined) => void
    /**
     * Called after the first drawing and at each change, with `false` also for a rail that this
     * device doesn't draw.
     */
    onDataChange?: (hasContent: boolean) => void
  }

/** Whether a rail draws anything on this device. */
export const isRailSupported = (railType: string, styling: RailDescriptor): boolean =>
  isPersonKind(railType) || isPhone() || !isMobileOnlyContentType(listTypeOf(styling))

/**
 * The outer half of a rail: it settles the styling and what stands in the row's place while code
 * or entries are on their way. The drawing itself is left to DrawnRail.
 */
export const Rail = memo(function Rail(props: RailProps) {
  const { railType, styling: own } = props
  // Must keep its identity between renders, as the memos in DrawnRail depend on it.
  const styling = useMemo(() => (isPersonKind(railType) ? peopleStyling(railType, own) : own), [railType, own])
  const { railFocusKey, railIndex, isLast, initialFocusToken, railData } = props
  // A placeholder promises a rail, so it needs entries that are pending or already there. With an
  // empty list or none given, the frame falls back to its own empty place.
  const isComing =
    isHandheld() && isRailSupported(railType, styling) && (railData === PENDING_ENTRIES || railData?.length)
  const place = isComing ? <RailPlaceholder {...{ railType, styling, railIndex, isLast }} /> : undefined
  // While the entries are pending, DrawnRail isn't mounted and none of its hooks run. The styling
  // comes after the spread so that it replaces the rail's own.
  return (
    <LazyRow focusKey={railFocusKey} takesFirstFocus={initialFocusToken?.value} place={place}>
      {railData === PENDING_ENTRIES ? place : <DrawnRail {...props} styling={styling} />}
    </LazyRow>
  )
})

/**
 * Gets the entries, picks the tile for them and hands both to RailWrapper, which calls
 * `renderItem` for each entry. Presses go out through `rail`, and the dialog and the quick menu
 * are drawn beside the row.
 */
function DrawnRail(props: RailProps) {
  const { styling, railType, railIndex, componentType, category, contentId } = props
  const { initialFocusToken, onFocus, onFocusRail, onDataChange } = props
  const screenName = useCurrentScreenName()
  const entries = useRailEntries(props)
  const isDrawn = isRailSupported(railType, styling)
  const hasContent = isDrawn && hasRealRailContent(entries)
  useEffect(() => onDataChange?.(hasContent), [onDataChange, hasContent])

  // The id keeps two rails of the same type and index apart, since the focus keys of their tiles
  // are built from this.
  const ownKey = `${railType}-${railIndex}-${useId()}`
  const railKey = props.railFocusKey ?? ownKey
  const { Tile, drawnKind, sizing } = useRailTiles(railType, styling, screenName)
  const { gates, dialog } = usePressGates()
  const { quickMenu, openQuickMenu } = useQuickMenu()
  const screen = useCurrentScreenType()
  // All that a press needs to know of its rail. It is memoized because a new object would also
  // make a new `renderItem`.
  const rail = useMemo(
    () => ({ styling, screenName, screen, componentType, category, categoryName: category?.name, contentId, gates }),
    [styling, screenName, screen, componentType, category, contentId, gates],
  )

  const renderItem = useCallback(
    ({ item: entry, index }: CellInfo<RailEntry>) => {
      // Named by position and not by item, so a place keeps its key when other entries move into
      // it. Head buttons count here.
      const focusKey = `${railKey}-${index}`
      const firstFocus = index === 0 ? initialFocusToken : undefined
      if (isRailHeadButton(entry)) {
        // A focused button reports the first real title in its stead, with the link to the hero
        // switched off. If there is no such title, it reports nothing.
        const first = entries.find(isRealContent)
        return (
          <RailButton
            buttonType={entry.type}
            styling={styling}
            sizing={sizing}
            focusKey={focusKey}
            hasPreferredFocus={firstFocus}
            onFocus={() => first && onFocus?.(first, unlinked(styling))}
            onEnter={() => pressHeadButton(entry, rail)}
          />
        )
      }
      const item = entry as ListedItem
      const isPerson = isPersonKind(railType)
      // The tile's index leaves out the buttons at the head: behind two of them, the entry at 3 is
      // tile 1. People have a press of their own and no quick menu.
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
          // No list of the viewer's takes an episode, a song or an application.
          onLongPress={
            openQuickMenu && !isPerson && hasContentAdapter(item._contentType) ? () => openQuickMenu(item) : undefined
          }
        />
      )
    },
    [Tile, railType, sizing, styling, entries, railKey, rail, initialFocusToken, onFocus, openQuickMenu],
  )

  const isEmpty = entries.length === 0
  // This may return only here, below all the hooks, because React needs them to run in the same
  // order each time. Some screens show empty rails, and `onFocusRail` then reports them as empty.
  if (!isDrawn || (isEmpty && !showsEmptyRails(screenName))) return null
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
        // The page of all items shows titles.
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

/** A button is no title: the band above linked rails has nothing to show for it. */
const unlinked = (styling: RailDescriptor): RailDescriptor => ({
  ...styling,
  content: { ...styling.content, link_to_hero: false },
})
