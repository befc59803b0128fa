// Up to two short rows of cards that don't scroll.
import { useEffect, useState } from 'react'
import { FOCUSED_TILE_TOP } from '../../../../base/app/constants'
import { isTV } from '../../../../base/app/device/platform'
import { getRailLeftOffsets } from '../../../../base/app/layout/contentInsets'
import { memo } from '../../../../base/app/layout/layoutMemo'
import { s } from '../../../../base/app/layout/sizes'
import { useRealDimensions } from '../../../../base/app/layout/windowDimensions'
import { useResolvedScreenName } from '../../../../base/app/routes/currentScreen'
import { isLeftNavigator } from '../../../../base/app/routes/navigatorTypes'
import { FocusGroup } from '../../../../kit/focus/FocusGroup'
import { uniqueKeys } from '../../../../kit/focus/lists/itemKeys'
import { View } from '../../../../kit/focus/primitives'
import { useAmbientViewportOffset, ViewportOffsetScope } from '../../../../kit/focus/scrolling/scrollHints'
import { getRailMarginBottom } from '../../../../kit/styles/tileMeasures'
import type { ListedItem } from '../../../../services/content/catalogue/contentLists'
import { RailHeader } from '../../frame/RailHeader'
import { railHeaderHeight } from '../../frame/railHeaderLines'
import { scheduledRailDataset } from '../../frame/scheduledRails'
import type { SpecialRailProps } from '../specialRailProps'
import { GridListCard } from './GridListCard'
import { GridListItemOptions } from './GridListItemOptions'
import {
  cardKey,
  chunkRows,
  GRID_ROWS,
  getGridColumns,
  getGridListAvailableWidth,
  getGridListNextFocusLeft,
  makeGridListGeometry,
} from './gridListLayout'
import { openDetails } from './itemOptions'
import { useGridListItems } from './useGridListItems'

type Props = SpecialRailProps & {
  railData?: readonly ListedItem[]
  contentId?: string
  /** Width of the space for the rail, if it is less than that of the window. */
  availableWidth?: number
  onDataChange?: (hasContent: boolean) => void
}

export const GridList_Rails = memo(function GridListRail(props: Props) {
  const { styling, railIndex = 0, onFocus, onDataChange } = props
  const items = useGridListItems(styling, props.railData, props.contentId)
  const [selected, setSelected] = useState<ListedItem>()
  // The target when the focus enters the rail for the first time.
  const [firstCard] = useState(() => [cardKey('card', { railIndex, row: 0, column: 0 })])
  const isSearch = styling.content?.type === 'Search'
  const hasItems = items.length > 0
  useEffect(() => {
    if (isSearch) onDataChange?.(hasItems)
  }, [isSearch, hasItems, onDataChange])

  const screenName = useResolvedScreenName()
  const columns = getGridColumns(screenName)
  const shown = items.slice(0, columns * GRID_ROWS)
  const rows = chunkRows(shown, columns)
  const keys = uniqueKeys(shown)
  const { cardHeight, rowGap, columnGap } = makeGridListGeometry()
  const marginLeft = getGridListLeftOffset(screenName)
  const width = getGridListAvailableWidth(props.availableWidth, useRealDimensions().width - marginLeft - rightEdge())
  const headerHeight = railHeaderHeight(styling)
  const viewportOffset = (useAmbientViewportOffset() ?? s(FOCUSED_TILE_TOP)) + headerHeight
  if (!hasItems) return null

  const cardsOf = (rowItems: ListedItem[], row: number) =>
    rowItems.map((item, column) => (
      <GridListCard
        key={keys[row * columns + column]}
        item={item}
        styling={styling}
        width={Math.max((width - columnGap * (columns - 1)) / columns, 0)}
        slot={{ railIndex, row, column }}
        rowLengths={rows.map(({ length }) => length)}
        hasPreferredFocus={row === 0 && column === 0 ? props.initialFocusToken : undefined}
        onFocus={() => onFocus?.(item, styling)}
        onPress={() => openDetails(item, styling)}
        onKebabPress={() => setSelected(item)}
      />
    ))
  return (
    <View
      dataSet={{ rail: railIndex, ...scheduledRailDataset(styling) }}
      style={{ width, marginLeft, marginBottom: getRailMarginBottom() }}
    >
      {headerHeight > 0 && <RailHeader styling={styling} offset={0} entryCount={0} hasContent />}
      <FocusGroup
        focusKey={props.railFocusKey}
        destinations={firstCard}
        nextFocusUp={props.railNextFocusUp}
        nextFocusDown={props.railNextFocusDown}
        nextFocusLeft={getGridListNextFocusLeft(props.nextFocusLeft, isLeftNavigator())}
        trapFocusRight
        style={{ gap: rowGap }}
        onFocus={() => {
          firstCard.length = 0
          props.onWrapperFocus?.(railIndex)
        }}
      >
        {rows.map((rowItems, row) => (
          // The offset includes the row's position, because the page must not scroll when the focus moves between the
          // rows.
          <ViewportOffsetScope key={row} viewportOffset={viewportOffset + row * (cardHeight + rowGap)}>
            <FocusGroup trapFocusRight style={{ flexDirection: 'row', gap: columnGap }}>
              {cardsOf(rowItems, row)}
            </FocusGroup>
          </ViewportOffsetScope>
        ))}
      </FocusGroup>
      {selected && <GridListItemOptions item={selected} rail={styling} onClose={() => setSelected(undefined)} />}
    </View>
  )
})

const rightEdge = () => (isTV() ? s(30) : 0)

function getGridListLeftOffset(screenName: string): number {
  const { containerMarginLeft, listPaddingLeft } = getRailLeftOffsets({ isRailColored: false, screenName })
  return containerMarginLeft + listPaddingLeft
}
