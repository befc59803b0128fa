/*
 * Lays a play glyph in a dark, translucent circle over the whole parent and centres it there. The
 * theme's icon settings, with the rail's own override passed in, decide whether it appears. One
 * size, derived from the tile, drives both the glyph and the circle.
 */
import type { RailTypeInternal } from '../../../base/app/items/railTypes'
import { s } from '../../../base/app/layout/sizes'
import type { TileSizing } from '../../../base/app/layout/tileSizing'
import type { RailDescriptor } from '../../../base/schemas/descriptor/rail'
import { StyleSheet, View } from '../../focus/primitives'
import { getIconStyles } from '../../styles/elementStyles'
import { OVER_IMAGE_COLORS } from '../../styles/pageColors'
import { playOutline } from '../icons/glyphs'
import { Icon } from '../icons/Icon'
import { calculateTileBasedSize } from './badgeSize'

type Props = {
  sizing: TileSizing
  listType?: RailTypeInternal
  styling: Pick<RailDescriptor, 'override' | 'content'>
  testID?: string
}

export function PlayIcon({ sizing, listType, styling, testID = 'play_icon' }: Props) {
  // Despite its name, `background` colours the glyph; the circle behind it has a fixed colour.
  const { showPlay, background } = getIconStyles(styling.override?.icons)
  if (!showPlay) return null
  // The circle is twice this size, so its diameter stays between `s(24)` and `s(56)` and the glyph
  // takes up half of it.
  const size = calculateTileBasedSize({ sizing, listType, contentType: styling.content?.list?.type }, s(12), s(28))
  const centred = { alignItems: 'center', justifyContent: 'center' } as const
  return (
    <View testID={`${testID}_container`} style={[StyleSheet.absoluteFill, OVER_IMAGE_COLORS, centred]}>
      <View
        testID={`${testID}_background`}
        style={{
          ...centred,
          width: 2 * size,
          height: 2 * size,
          borderRadius: size,
          backgroundColor: 'rgba(0, 0, 0, 0.8)',
        }}
      >
        <Icon icon={playOutline} color={background} size={size} />
      </View>
    </View>
  )
}
