// The list of wide tiles that episodes and lessons stand in.
import { useMemo } from 'react'
import { getRailLeftOffsets } from '../../../app/layout/contentInsets'
import { s } from '../../../app/layout/sizes'
import type { TileSizing } from '../../../app/layout/tileSizing'
import { findChildIndexByIdOrNumber } from '../../../content/playback/latestEntry'
import { ItemSizeEvaluator } from '../../../focus/lists/ItemSizeEvaluator'
import { getEndPadding } from '../../../rails/frame/listSettings'
import type { RailDescriptor } from '../../../schemas/descriptor/rail'
import type { SubItem } from '../../../schemas/subItem'
import { Widescreen } from '../../../tiles/Widescreen'
import type { DetailsStyling } from '../rowProps'

type Props = {
  /** With the names that their tiles show. */
  tiles: readonly { _id: string }[]
  screenName: string
  styling: RailDescriptor
  sizing: TileSizing
  /** In design units. */
  gap: number
  /** The rail opens at this one. */
  initialId?: string
  onPress: (index: number) => void
  onFocus?: (index: number) => void
}

export function ChildRail({ tiles, screenName, styling, sizing, gap, initialId, onPress, onFocus }: Props) {
  const { containerMarginLeft, listPaddingLeft } = getRailLeftOffsets({ isRailColored: false, screenName })
  const initial = findChildIndexByIdOrNumber(tiles, { id: initialId })
  const inputs = useMemo(() => ({ styling, sizing, onPress, onFocus }), [styling, sizing, onPress, onFocus])
  return (
    <ItemSizeEvaluator
      horizontal
      data={tiles}
      extraData={inputs}
      renderItem={({ item, index }) => (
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
      )}
      itemSize={sizing.contentWidth}
      itemHeight={sizing.contentHeight}
      itemSeperatorSize={s(gap)}
      drawDistance={2 * sizing.contentWidth}
      initialScrollIndex={initial > 0 ? initial : undefined}
      style={{ marginLeft: containerMarginLeft }}
      contentContainerStyle={{ paddingLeft: listPaddingLeft, paddingRight: getEndPadding('Widescreen', sizing) }}
      viewportOffset={listPaddingLeft}
      nextFocusLeft="side-menu"
      trapFocusRight
    />
  )
}

/** A details element as the styling of a rail, with these settings over its own texts. */
export const tileStyling = ({ components, override, texts }: DetailsStyling, own: RailDescriptor['texts']) =>
  ({ components, override, texts: { ...texts, show_subsubtext: true, show_progress: true, ...own } }) as RailDescriptor
