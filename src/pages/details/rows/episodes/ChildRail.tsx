// A horizontal list of widescreen tiles for episodes or lessons.
import { useCallback, useRef } from 'react'
import { FOCUS_SCALE } from '../../../../base/app/constants'
import { getRailLeftOffsets } from '../../../../base/app/layout/contentInsets'
import { s } from '../../../../base/app/layout/sizes'
import type { TileSizing } from '../../../../base/app/layout/tileSizing'
import { getTranslation } from '../../../../base/app/texts/texts'
import type { RailDescriptor } from '../../../../base/schemas/descriptor/rail'
import type { SubItem } from '../../../../base/schemas/subItem'
import { getEndPadding } from '../../../../elements/rails/frame/listSettings'
import { Widescreen } from '../../../../elements/tiles/Widescreen'
import { ScrollArrows } from '../../../../kit/components/scrollArrows/ScrollArrows'
import { type CellInfo, ItemSizeEvaluator, type ListHandle } from '../../../../kit/focus/lists/ItemSizeEvaluator'
import { View } from '../../../../kit/focus/primitives'
import { findChildIndexByIdOrNumber } from '../../../../services/content/playback/latestEntry'
import type { DetailsStyling } from '../rowProps'

type Props = {
  /** Episodes or lessons, each with the name that its tile shows. */
  tiles: readonly { _id: string }[]
  /** Text key of the list's name for screen readers. */
  nameKey: string
  screenName: string
  styling: RailDescriptor
  sizing: TileSizing
  /** In design units. */
  gap: number
  /** The list opens scrolled to this item. */
  initialId?: string
  /** Moves the left scroll arrow in browsers, in design units. */
  arrowMargin?: number
  onPress: (index: number) => void
  onFocus?: (index: number) => void
}

export function ChildRail(props: Props) {
  const { tiles, nameKey, screenName, styling, sizing, gap, initialId, arrowMargin, onPress, onFocus } = props
  const list = useRef<ListHandle>(null)
  const { containerMarginLeft, listPaddingLeft } = getRailLeftOffsets({ isRailColored: false, screenName })
  const initial = findChildIndexByIdOrNumber(tiles, { id: initialId })
  const renderItem = useCallback(
    ({ item, index }: CellInfo<{ _id: string }>) => (
      <Widescreen
        item={item as SubItem}
        styling={styling}
        sizing={sizing}
        elementType="Rails"
        buttonKey="button_4th"
        screenName={screenName}
        onPress={() => onPress(index)}
        onFocus={onFocus && (() => onFocus(index))}
      />
    ),
    [styling, sizing, screenName, onPress, onFocus],
  )
  return (
    <View className="rail-hover-wrapper" style={{ marginLeft: containerMarginLeft }}>
      <ItemSizeEvaluator
        ref={list}
        horizontal
        aria-label={getTranslation(nameKey)}
        data={tiles}
        renderItem={renderItem}
        itemSize={sizing.contentWidth}
        itemHeight={sizing.contentHeight}
        itemSeperatorSize={s(gap)}
        drawDistance={2 * sizing.contentWidth}
        initialScrollIndex={initial > 0 ? initial : undefined}
        contentContainerStyle={{ paddingLeft: listPaddingLeft, paddingRight: getEndPadding('Widescreen', sizing) }}
        viewportOffset={listPaddingLeft}
        nextFocusLeft="side-menu"
        trapFocusRight
      />
      {tiles.length > 0 && (
        <ScrollArrows listRef={list} height={sizing.contentHeight * FOCUS_SCALE} extraLeftMargin={arrowMargin} />
      )}
    </View>
  )
}

/** Converts the styling of a details element to that of a rail. */
export const tileStyling = ({ components, override, texts }: DetailsStyling, textOverrides: RailDescriptor['texts']) =>
  ({
    components,
    override,
    texts: { ...texts, show_subsubtext: true, show_progress: true, ...textOverrides },
  }) as RailDescriptor
