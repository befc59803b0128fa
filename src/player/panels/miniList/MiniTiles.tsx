import { useRef, useState } from 'react'
import { FOCUS_SCALE } from '../../../app/constants'
import { s } from '../../../app/layout/sizes'
import { ScreenNames } from '../../../app/routes/screenNames'
import { ScrollArrows } from '../../../components/scrollArrows/ScrollArrows'
import { ItemSizeEvaluator, type ListHandle } from '../../../focus/lists/ItemSizeEvaluator'
import { View } from '../../../focus/primitives'
import type { ContentItem } from '../../../schemas/contentItem'
import type { RailDescriptor } from '../../../schemas/descriptor/rail'
import { getTileSizing } from '../../../tiles/railSizing'
import { Widescreen } from '../../../tiles/Widescreen'
import type { MiniListContent } from './miniListContent'

export const TILES_FOCUS_KEY = 'mini-list'

/** These tiles look alike in every deployment. */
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

type Props = Pick<MiniListContent, 'items' | 'startIndex'> & {
  titleLines: number
  nextFocusUp: string
  inset: number
  onSelect: (index: number) => void
  /** With nothing when the focus leaves the tiles. */
  onHover: (index: number | undefined) => void
}

export function MiniTiles({ items, startIndex, titleLines, nextFocusUp, inset, onSelect, onHover }: Props) {
  const [sizing] = useState(() =>
    getTileSizing({
      tileType: 'Widescreen',
      elementType: 'Rails',
      textPlacement: 'Below',
      screenName: ScreenNames.Seasons,
      height: 110,
      styling: STYLING,
    }),
  )
  const list = useRef<ListHandle>(null)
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
        renderItem={({ item, index }) => (
          <Widescreen
            item={item as ContentItem}
            styling={STYLING}
            sizing={sizing}
            elementType="Rails"
            borderRadius={s(5)}
            titleNumberOfLines={titleLines}
            subtextNumberOfLines={4}
            focusOptions={{ focusKey: `${TILES_FOCUS_KEY}-${index}` }}
            onPress={() => onSelect(index)}
            onFocus={() => onHover(index)}
            onBlur={() => onHover(undefined)}
          />
        )}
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
