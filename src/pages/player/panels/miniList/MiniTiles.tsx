import { useCallback, useRef } from 'react'
import { FOCUS_SCALE } from '../../../../base/app/constants'
import { getFontSize } from '../../../../base/app/layout/fontSize'
import { useMemo } from '../../../../base/app/layout/layoutMemo'
import { s } from '../../../../base/app/layout/sizes'
import { ScreenNames } from '../../../../base/app/routes/screenNames'
import type { ContentItem } from '../../../../base/schemas/contentItem'
import type { RailDescriptor } from '../../../../base/schemas/descriptor/rail'
import { getRailSizing } from '../../../../elements/tiles/railSizing'
import { Widescreen } from '../../../../elements/tiles/Widescreen'
import { ScrollArrows } from '../../../../kit/components/scrollArrows/ScrollArrows'
import { type CellInfo, ItemSizeEvaluator, type ListHandle } from '../../../../kit/focus/lists/ItemSizeEvaluator'
import { View } from '../../../../kit/focus/primitives'
import { getTopMargin, lineGap } from '../../../../kit/styles/tileMeasures'
import type { PlayableUnit } from '../../../../services/player/titles/videoTitle'
import type { MiniListContent } from './miniListContent'

export const TILES_FOCUS_KEY = 'mini-list'

const STYLING: RailDescriptor = {
  type: 'Widescreen Rails',
  content: {},
  texts: {
    title_color: '#ffffff',
    title_bold: false,
    show_title: true,
    subtext_color: '#ffffff',
    subtext_bold: false,
    show_subtext: true,
    show_subsubtext: false,
    show_progress: true,
    placement_text: 'Below',
  },
  components: { button: { _id: '' } },
}

const SUBTEXT_LINES = 4
const LINE_HEIGHT = 1.3

/** The approximate height of a tile with full texts. */
function reservedHeight(tileHeight: number, titleLines: number, subtextLines: number): number {
  const texts = titleLines * getFontSize('text-base') + subtextLines * getFontSize('text-sm')
  return tileHeight + getTopMargin() + 2 * lineGap() + s(2) + LINE_HEIGHT * texts
}

type Props = Pick<MiniListContent, 'items' | 'startIndex'> & {
  titleLines: number
  hasDescriptions: boolean
  nextFocusUp: string
  inset: number
  onSelect: (index: number) => void
  /** Called with `undefined` when a tile loses the focus. */
  onHover: (index: number | undefined) => void
}

export function MiniTiles({
  items,
  startIndex,
  titleLines,
  hasDescriptions,
  nextFocusUp,
  inset,
  onSelect,
  onHover,
}: Props) {
  const sizing = useMemo(
    () => getRailSizing({ styling: STYLING, railsType: 'Widescreen', screenName: ScreenNames.Seasons, height: 110 }),
    [],
  )
  const minHeight = reservedHeight(sizing.contentHeight, titleLines, hasDescriptions ? SUBTEXT_LINES : 0)
  const list = useRef<ListHandle>(null)
  const renderItem = useCallback(
    ({ item, index }: CellInfo<PlayableUnit>) => (
      <View style={{ minHeight }}>
        <Widescreen
          item={item as ContentItem}
          styling={STYLING}
          sizing={sizing}
          elementType="Rails"
          borderRadius={s(5)}
          titleNumberOfLines={titleLines}
          subtextNumberOfLines={SUBTEXT_LINES}
          focusOptions={{ focusKey: `${TILES_FOCUS_KEY}-${index}` }}
          onPress={() => onSelect(index)}
          onFocus={() => onHover(index)}
          onBlur={() => onHover(undefined)}
        />
      </View>
    ),
    [minHeight, sizing, titleLines, onSelect, onHover],
  )
  return (
    <View className="rail-hover-wrapper">
      <ItemSizeEvaluator
        ref={list}
        horizontal
        data={items}
        focusKey={TILES_FOCUS_KEY}
        nextFocusUp={nextFocusUp}
        trapFocusLeft
        trapFocusRight
        trapFocusDown
        initialScrollIndex={startIndex}
        initialFocusIndex={startIndex}
        itemSize={sizing.contentWidth}
        itemSeperatorSize={s(12)}
        viewportOffset={inset}
        contentContainerStyle={{ paddingHorizontal: inset }}
        renderItem={renderItem}
      />
      {items.length > 0 && (
        <ScrollArrows
          listRef={list}
          height={sizing.contentHeight * FOCUS_SCALE}
          extraLeftMargin={10}
          extraRightMargin={10}
        />
      )}
    </View>
  )
}
