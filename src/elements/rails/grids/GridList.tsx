// Rows of tiles that fill the rest of the page, and scroll independently of it.
import { type ReactNode, type Ref, useCallback, useContext, useEffect, useImperativeHandle, useRef } from 'react'
import { isTV } from '../../../base/app/device/platform'
import { OVERSCAN } from '../../../base/app/layout/contentInsets'
import { getContentAreaWidth } from '../../../base/app/layout/contentWidth'
import { useMemo } from '../../../base/app/layout/layoutMemo'
import { collapsedContentTopClearance, useNavigationClearance } from '../../../base/app/layout/navigationClearance'
import { s } from '../../../base/app/layout/sizes'
import type { TileSizing } from '../../../base/app/layout/tileSizing'
import { useContentBottomPadding } from '../../../base/app/layout/useContentBottomPadding'
import { useCurrentScreenName } from '../../../base/app/routes/currentScreen'
import { useUiStore } from '../../../base/app/stores/uiStore'
import type { FirstFocusToken } from '../../../kit/components/Pressable'
import type { ContainerProps } from '../../../kit/focus/containers'
import {
  type CellInfo,
  ItemSizeEvaluator,
  type ListHandle,
  type ListProps,
} from '../../../kit/focus/lists/ItemSizeEvaluator'
import { StyleSheet, View } from '../../../kit/focus/primitives'
import { DEFAULT_VIEWPORT_OFFSET } from '../../../kit/focus/scrolling/scrollHints'
import { useHeroCollapse, useInnerScrollOwner, useTopClearanceOwnedAbove } from '../../hero/heroCollapse'
import { getCorrectColumns } from '../../tiles/gridColumns'
import { useTileLook } from '../../tiles/look'
import { getInteractiveCardSizing } from '../../tiles/podcastCard/cardMeasures'
import type { TileProps } from '../../tiles/props'
import { getTileSizing } from '../../tiles/railSizing'
import { type GridStyling, getEdgeFlags, getGridGeometry } from './geometry'
import { PageHasRailsContext } from './pageHasRailsContext'

/** The props that a grid passes to its tiles. */
export type GridTileProps = Omit<TileProps, 'item'> & { index: number }

type Props<Item> = Pick<ContainerProps, 'nextFocusUp' | 'nextFocusLeft' | 'onFocus' | 'onBlur'> & {
  ref?: Ref<ListHandle>
  tileType: string
  styling: GridStyling
  data: readonly Item[]
  /** The tiles re-render when this function changes. */
  renderTile: (item: Item, tileProps: GridTileProps) => ReactNode
  keyExtractor?: ListProps<Item>['keyExtractor']
  /** Lets the tile at `initialFocusIndex` take the first focus. */
  firstFocus: FirstFocusToken
  initialFocusIndex?: number
  testID: string
  listTestID: string
}

const GRID_KEY = 'grid'
/** Assumed height of the texts below a tile, in design units. */
const TEXTS_BELOW = 45
const MIN_DRAW_DISTANCE = 400
/**
 * Makes focused tiles grow from their centre. Those in the first row would otherwise grow downwards, over their texts.
 */
const GROW_FROM_CENTER = { isFirstRow: false, isLastRow: false }

export function GridList<Item>(props: Props<Item>) {
  const { ref, tileType, styling, data, renderTile, firstFocus, initialFocusIndex, ...others } = props
  const { testID, listTestID, nextFocusLeft = 'side-menu', ...listProps } = others
  const { left } = useNavigationClearance()
  const { columns, inset, rowGap, sizing } = useGridMeasures(tileType, styling)
  const list = useRef<ListHandle>(null)
  useImperativeHandle(ref, () => list.current as ListHandle)
  const { topClearance, onScroll } = useHeroAbove(list)
  const bottom = useContentBottomPadding()
  const isScrollDisabled = useUiStore(state => state.disableScroll)

  const count = data.length
  const renderItem = useCallback(
    ({ item, index }: CellInfo<Item>) => (
      <View style={{ alignItems: 'center', paddingBottom: rowGap }}>
        {renderTile(item, {
          ...getEdgeFlags(index, columns, count),
          ...(hasTextsBelow(styling) && GROW_FROM_CENTER),
          index,
          styling,
          sizing,
          elementType: 'Grids',
          focusOptions: { focusKey: `${GRID_KEY}-${index}` },
          initialFocusToken: index === Math.min(initialFocusIndex ?? 0, count - 1) ? firstFocus : undefined,
        })}
      </View>
    ),
    [renderTile, columns, count, rowGap, styling, sizing, initialFocusIndex, firstFocus],
  )

  const rowHeight = sizing.contentHeight + rowGap
  const { growth } = useTileLook({ styling, sizing, elementType: 'Grids' })
  // A part of the row above stays visible if there is enough space.
  const viewportOffset = () =>
    Math.max(0, Math.min(DEFAULT_VIEWPORT_OFFSET, ((list.current?.element?.clientHeight ?? 0) - rowHeight) / 4))
  const fullRowHeight = rowHeight + growth + (hasTextsBelow(styling) ? s(TEXTS_BELOW) : 0)
  const minHeight = useContext(PageHasRailsContext) ? fullRowHeight : Math.min(rowHeight, s(200))
  return (
    <View testID={testID} style={{ flexGrow: 1, marginLeft: left, minHeight }}>
      <View
        testID={listTestID}
        style={{ ...StyleSheet.absoluteFill, backgroundColor: styling.placement?.background_color }}
      >
        <ItemSizeEvaluator
          {...listProps}
          ref={list}
          type="grid"
          focusKey={GRID_KEY}
          nextFocusLeft={nextFocusLeft}
          trapFocusRight
          numColumns={columns}
          data={data}
          renderItem={renderItem}
          // With texts below the tiles, the rows are measured, because their height varies.
          itemSize={hasTextsBelow(styling) ? undefined : rowHeight}
          estimatedItemSize={rowHeight}
          drawDistance={Math.max(MIN_DRAW_DISTANCE, rowHeight)}
          initialFocusIndex={initialFocusIndex ?? 0}
          viewportOffset={viewportOffset}
          scrollEnabled={!isScrollDisabled}
          contentContainerStyle={{
            paddingHorizontal: inset,
            paddingTop: Math.max(s(3), hasTextsBelow(styling) ? growth + 1 : 0) + topClearance,
            paddingBottom: s(5) + bottom,
          }}
          onScroll={({ nativeEvent }) => onScroll(nativeEvent.contentOffset.y)}
        />
      </View>
    </View>
  )
}

const hasTextsBelow = ({ texts }: GridStyling) => texts?.placement_text === 'Below'

/** `sizing` is memoized, because the tiles' styles are cached by its identity. */
function useGridMeasures(tileType: string, styling: GridStyling) {
  const screenName = useCurrentScreenName()
  const columns = getCorrectColumns(styling, tileType)
  const width = getContentAreaWidth()
  return useMemo(() => {
    const geometry = getGridGeometry({ tileType, columns, width, hasTextsBelow: hasTextsBelow(styling) })
    if (tileType === 'InteractiveCard')
      return { ...geometry, columns, sizing: getInteractiveCardSizing(geometry.tileWidth) }
    const sizing: TileSizing = getTileSizing({
      tileType,
      styling,
      screenName,
      elementType: 'Grids',
      width: geometry.tileWidth,
      height: geometry.tileHeight,
      applyScaler: false,
    })
    return { ...geometry, columns, sizing }
  }, [tileType, styling, screenName, columns, width])
}

/** Reports the list's scrolling to a collapsible hero above it. */
function useHeroAbove(list: { current: ListHandle | null }) {
  const { onScroll, registerScrollable } = useInnerScrollOwner()
  useEffect(() => {
    registerScrollable({
      scrollToOffset: (offset, animated = true) => list.current?.scrollToOffset({ offset, animated }),
    })
    return () => registerScrollable(null)
  }, [registerScrollable, list])
  const inCollapsibleHero = useHeroCollapse() !== null
  const clearanceOwnedAbove = useTopClearanceOwnedAbove()
  const belowMenu = collapsedContentTopClearance({
    inCollapsibleHero,
    clearanceOwnedAbove,
    isScrollDriven: !isTV(),
    topClearance: useNavigationClearance().top,
  })
  // Keeps the first row out of the overscan area once the hero has collapsed.
  const isAtEdge = isTV() && inCollapsibleHero && !clearanceOwnedAbove
  return { topClearance: isAtEdge ? s(OVERSCAN.vertical) : belowMenu, onScroll }
}
