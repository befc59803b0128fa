// The channels of the programme strip: a vertical picker that shows one logo at a time.
import { useCallback, useEffect, useLayoutEffect, useRef } from 'react'
import { isPhone, isTablet, isTV } from '../../../base/app/device/platform'
import { s } from '../../../base/app/layout/sizes'
import { testID } from '../../../base/app/testId'
import type { ContentItem } from '../../../base/schemas/contentItem'
import { FocusPressable } from '../../../kit/focus/FocusPressable'
import { type CellInfo, ItemSizeEvaluator, type ListHandle } from '../../../kit/focus/lists/ItemSizeEvaluator'
import { View } from '../../../kit/focus/primitives'
import { ChannelLogo } from './ChannelLogo'
import { SCROLL_ARROW_THICKNESS, ScrollerWrapper } from './ScrollerWrapper'
import { adjacentChannelIndex, getSnappedIndex } from './stripRules'

/** In design units. */
export const STRIP_HEIGHT = 80
const SCROLL_END_MS = 150

type Props = {
  channels: readonly ContentItem[]
  /** Index of the selected channel, or -1 if it isn't in the list. */
  index: number
  onSelect: (index: number) => void
  onTap: (channel: ContentItem) => void
  resetControlsTimeout: () => void
}

export function ChannelColumn(props: Props) {
  const { channels, index, onSelect, resetControlsTimeout } = props
  const rowHeight = s(STRIP_HEIGHT - 2 * SCROLL_ARROW_THICKNESS)
  const list = useRef<ListHandle>(null)
  const latest = useRef(props)
  latest.current = props
  useLayoutEffect(() => {
    if (index >= 0) list.current?.scrollToOffset({ offset: index * rowHeight, animated: false })
  }, [index, rowHeight])

  const scrollEndTimer = useRef<ReturnType<typeof setTimeout>>(undefined)
  useEffect(() => () => clearTimeout(scrollEndTimer.current), [])
  const selectAfterScroll = () => {
    latest.current.resetControlsTimeout()
    clearTimeout(scrollEndTimer.current)
    scrollEndTimer.current = setTimeout(() => {
      const { channels, index, onSelect } = latest.current
      const snapped = getSnappedIndex(list.current?.element?.scrollTop ?? 0, rowHeight, channels.length)
      if (snapped === index) list.current?.scrollToOffset({ offset: index * rowHeight, animated: true })
      else onSelect(snapped)
    }, SCROLL_END_MS)
  }

  const renderItem = useCallback(
    ({ item }: CellInfo<ContentItem>) => (
      <FocusPressable
        focusable={false}
        disabled={!isPhone() && !isTablet()}
        testID={testID('player', 'epg', 'channel', 'button', item._id)}
        accessibilityLabel={item.name || item._id}
        style={{ height: rowHeight, alignItems: 'center', justifyContent: 'center' }}
        onPress={() => latest.current.onTap(item)}
      >
        <ChannelLogo testID="playerEPG_index_channel_image_element" channel={item} size={s(isPhone() ? 44 : 42)} />
      </FocusPressable>
    ),
    [rowHeight],
  )

  const arrowHandlers = (step: 1 | -1) => {
    const select = (newIndex: number) => {
      resetControlsTimeout()
      onSelect(newIndex)
    }
    return {
      onPress: () => select(adjacentChannelIndex(index, step, channels.length)),
      onLongPress: () => select(step < 0 ? 0 : channels.length - 1),
    }
  }
  return (
    <View testID="playerEPG_index_view_container" style={{ flex: 1, minWidth: s(48), maxWidth: s(64) }}>
      <ScrollerWrapper direction="up" {...arrowHandlers(-1)} />
      <ItemSizeEvaluator
        ref={list}
        testID="player_epg_channels"
        data={channels}
        renderItem={renderItem}
        itemSize={rowHeight}
        initialScrollIndex={Math.max(index, 0)}
        scrollEnabled={!isTV()}
        style={{ height: rowHeight, flexGrow: 0 }}
        onScroll={isTV() ? undefined : selectAfterScroll}
      />
      <ScrollerWrapper direction="down" {...arrowHandlers(1)} />
    </View>
  )
}
