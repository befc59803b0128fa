import { type ReactNode, useRef, useState } from 'react'
import { FOCUS_SCALE } from '../../../base/app/constants'
import { isTV } from '../../../base/app/device/platform'
import { getContentAreaWidth } from '../../../base/app/layout/contentWidth'
import { s } from '../../../base/app/layout/sizes'
import type { TileSizing } from '../../../base/app/layout/tileSizing'
import { ScreenNames } from '../../../base/app/routes/screenNames'
import { ScrollArrows } from '../../../kit/components/scrollArrows/ScrollArrows'
import type { ContainerProps } from '../../../kit/focus/containers'
import { FocusPressable } from '../../../kit/focus/FocusPressable'
import { type CellInfo, ItemSizeEvaluator, type ListHandle } from '../../../kit/focus/lists/ItemSizeEvaluator'
import type { FocusKeys } from '../../../kit/focus/nodes'
import { View } from '../../../kit/focus/primitives'
import { ON_PAGE_COLOR } from '../../../kit/styles/pageColors'
import { isSavedListScreen } from '../elements'
import { programKeyOf } from '../items/programKey'
import { EmptyRail } from './EmptyRail'
import { getDrawDistance, getEndPadding, getRankSpace, getTileGap, getViewportOffset } from './listSettings'
import { RailFrame, type RailFrameProps } from './RailFrame'
import { railHeaderLines } from './railHeaderLines'
import { useSteadyHeight } from './useSteadyHeight'

export type RailNeighbours = {
  railFocusKey?: string
  railNextFocusUp?: FocusKeys
  railNextFocusDown?: FocusKeys
  nextFocusLeft?: FocusKeys
}

type Props<Entry> = RailFrameProps &
  RailNeighbours &
  Pick<ContainerProps, 'onFocus' | 'onBlur'> & {
    /** The kind of tile that is rendered, which can differ from the descriptor's. */
    railsType: string
    sizing: TileSizing
    snaps?: boolean
    data: readonly Entry[]
    /** The tiles re-render when this function changes. */
    renderItem: (cell: CellInfo<Entry>) => ReactNode
  }

/** On these screens, a rail without entries can show a note. */
export const showsEmptyRails = (screenName: string) => screenName === ScreenNames.Home || isSavedListScreen(screenName)

const HIDDEN = { width: 1, height: 1, opacity: 0 }

export function RailWrapper<Entry>(props: Props<Entry>) {
  const { railsType, sizing, snaps, data, renderItem, onFocus, onBlur, ...others } = props
  const { railFocusKey, railNextFocusUp, railNextFocusDown, nextFocusLeft = 'side-menu', ...frame } = others
  const { screenName, styling } = frame
  const keys = { focusKey: railFocusKey, nextFocusUp: railNextFocusUp, nextFocusDown: railNextFocusDown }
  const focus = { ...keys, nextFocusLeft, trapFocusRight: true, onFocus, onBlur }

  const list = useRef<ListHandle>(null)
  const steadyHeight = useSteadyHeight(sizing)
  const isEmpty = data.length === 0
  const [hadEntries, setHadEntries] = useState(!isEmpty)
  if (!isEmpty && !hadEntries) setHadEntries(true)
  // An invisible element keeps the rail's focus key for the neighbouring rails.
  if (isEmpty && hadEntries && isSavedListScreen(screenName)) {
    return railFocusKey ? <FocusPressable focusOptions={keys} style={HIDDEN} /> : null
  }

  if (isEmpty) {
    const color = styling.placement?.title_color || ON_PAGE_COLOR
    const note = <EmptyRail {...focus} isWatchlist={screenName === ScreenNames.Watchlist} color={color} />
    return (
      <RailFrame {...frame} entryCount={0}>
        {() => showsEmptyRails(screenName) && note}
      </RailFrame>
    )
  }
  return (
    <RailFrame {...frame} entryCount={data.length}>
      {({ containerMarginLeft, listPaddingLeft, viewportOffset, isColored }) => (
        <View
          {...steadyHeight}
          className="rail-hover-wrapper"
          testID={`views_${screenName}_content_view_container`}
          style={{ marginBottom: isColored ? s(16) : 0 }}
        >
          <ItemSizeEvaluator
            {...focus}
            ref={list}
            horizontal
            aria-label={isTV() ? undefined : railHeaderLines(styling, { categoryName: frame.categoryName }).title}
            snaps={snaps}
            data={data}
            keyExtractor={programKeyOf}
            renderItem={renderItem}
            // The tiles of a top ten are measured, because their rank numbers differ in width.
            itemSize={railsType === 'Top10' ? undefined : sizing.contentWidth}
            estimatedItemSize={sizing.contentWidth}
            // Mixed tiles are measured, because their height differs from that in `sizing`.
            itemHeight={railsType === 'Mixed' ? undefined : sizing.contentHeight}
            itemSeperatorSize={getTileGap(railsType)}
            drawDistance={getDrawDistance(railsType)}
            contentContainerStyle={{ paddingLeft: listPaddingLeft, paddingRight: getEndPadding(railsType, sizing) }}
            viewportOffset={getViewportOffset({
              railsType,
              listPaddingLeft,
              viewportOffset,
              top10ViewportDelta: railsType === 'Top10' ? getRankSpace(sizing.contentHeight) : 0,
              viewportWidth: getContentAreaWidth(containerMarginLeft),
              tileWidth: sizing.contentWidth,
            })}
          />
          <ScrollArrows
            listRef={list}
            height={sizing.contentHeight * FOCUS_SCALE}
            alignment={railsType === 'Banner' ? 'center' : 'start'}
            paddingStart={listPaddingLeft}
          />
        </View>
      )}
    </RailFrame>
  )
}
