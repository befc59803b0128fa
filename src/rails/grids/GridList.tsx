// What every grid is drawn in: rows of equal tiles that fill what the page leaves, and scroll by themselves.
import { type ReactNode, type Ref, useCallback, useContext, useEffect, useImperativeHandle, useRef } from 'react'
import { isTV } from '../../app/device/platform'
import { OVERSCAN } from '../../app/layout/contentInsets'
import { getContentAreaWidth } from '../../app/layout/contentWidth'
import { useMemo } from '../../app/layout/layoutMemo'
import { collapsedContentTopClearance, useNavigationClearance } from '../../app/layout/navigationClearance'
import { s } from '../../app/layout/sizes'
import type { TileSizing } from '../../app/layout/tileSizing'
import { useContentBottomPadding } from '../../app/layout/useContentBottomPadding'
import { useCurrentScreenName } from '../../app/routes/currentScreen'
import { useUiStore } from '../../app/stores/uiStore'
import type { FocusToken } from '../../components/Pressable'
import type { ContainerProps } from '../../focus/containers'
import { type CellInfo, ItemSizeEvaluator, type ListHandle, type ListProps } from '../../focus/lists/ItemSizeEvaluator'
import { StyleSheet, View } from '../../focus/primitives'
import { DEFAULT_VIEWPORT_OFFSET } from '../../focus/scrolling/scrollHints'
import { useHeroCollapse, useInnerScrollOwner, useTopClearanceOwnedAbove } from '../../hero/heroCollapse'
import { getCorrectColumns } from '../../tiles/gridColumns'
import { getInteractiveCardSizing } from '../../tiles/podcastCard/cardMeasures'
import { getTileSizing } from '../../tiles/railSizing'
import { useTileLook } from '../../tiles/tileLook'
import type { TileProps } from '../../tiles/tileProps'
import { type GridStyling, getEdgeFlags, getGridGeometry } from './gridGeometry'
import { PageHasRailsContext } from './pageHasRailsContext'

/** What a tile gets from its place in the grid. */
export type GridTileProps = Omit<TileProps, 'item'> & { index: number }

type Props<Item> = Pick<ContainerProps, 'nextFocusUp' | 'nextFocusLeft' | 'onFocus' | 'onBlur'> & {
  ref?: Ref<ListHandle>
  tileType: string
  styling: GridStyling
  data: readonly Item[]
  /** The tiles are drawn anew when this is another function. */
  renderTile: (item: Item, place: GridTileProps) => ReactNode
  keyExtractor?: ListProps<Item>['keyExtractor']
  /** Lets the tile at `initialFocusIndex` take the focus by itself. */
  firstFocus: FocusToken
  initialFocusIndex?: number
  testID: string
  listTestID: string
}

const GRID_KEY = 'grid'
/** Three lines below a tile, in design units. */
const TEXTS_BELOW = 45
const LEAST_DRAW_DISTANCE = 400
/** A tile of the first row that grew downwards only would cover its own title. It gets room above instead. */
const FROM_THE_MIDDLE = { isFirstRow: false, isLastRow: false }

export function GridList<Item>(props: Props<Item>) {
  const { ref, tileType, styling, data, renderTile, firstFocus, initialFocusIndex, ...others } = props
  const { testID, listTestID, nextFocusLeft = 'side-menu', ...listProps } = others
  const { left } = useNavigationClearance()
  const { columns, inset, rowGap, sizing } = useGridMeasures(tileType, styling)
  const list = useRef<ListHandle>(null)
  useImperativeHandle(ref, () => list.current as ListHandle)
  const { topClearance, onScroll } = useHeroAbove(list)
  const bottom = useContentBottomPadding()
  const isStill = useUiStore(state => state.disableScroll)

  const count = data.length
  const renderItem = useCallback(
    ({ item, index }: CellInfo<Item>) => (
      <View style={{ alignItems: 'center', paddingBottom: rowGap }}>
        {renderTile(item, {
          ...getEdgeFlags(index, columns, count),
          ...(hasTextsBelow(styling) && FROM_THE_MIDDLE),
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
  // A tile that is nearly as high as the grid has no room for a look at the row above.
  const viewportOffset = () =>
    Math.max(0, Math.min(DEFAULT_VIEWPORT_OFFSET, ((list.current?.element?.clientHeight ?? 0) - rowHeight) / 4))
  const wholeRow = rowHeight + growth + (hasTextsBelow(styling) ? s(TEXTS_BELOW) : 0)
  const minHeight = useContext(PageHasRailsContext) ? wholeRow : Math.min(rowHeight, s(200))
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
          extraData={renderItem}
          // Texts make a row as high as they are.
          itemSize={hasTextsBelow(styling) ? undefined : rowHeight}
          estimatedItemSize={rowHeight}
          drawDistance={Math.max(LEAST_DRAW_DISTANCE, rowHeight)}
          initialFocusIndex={initialFocusIndex ?? 0}
          viewportOffset={viewportOffset}
          scrollEnabled={!isStill}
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

/** All tiles share one sizing: their styles are kept by its identity. */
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
      textPlacement: styling.texts?.placement_text,
      width: geometry.tileWidth,
      height: geometry.tileHeight,
      applyScaler: false,
    })
    return { ...geometry, columns, sizing }
  }, [tileType, styling, screenName, columns, width])
}

/** A collapsible hero opens again when the list is back at its top. Without one, all this does nothing. */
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
  // Once the hero has gone, the first row would touch the edge that some televisions cut off.
  const isAtEdge = isTV() && inCollapsibleHero && !clearanceOwnedAbove
  return { topClearance: isAtEdge ? s(OVERSCAN.vertical) : belowMenu, onScroll }
}
