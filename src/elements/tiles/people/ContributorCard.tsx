// A wide card with a person's portrait, name and role.
import { s } from '../../../base/app/layout/sizes'
import type { TileSizing } from '../../../base/app/layout/tileSizing'
import { useAppStore } from '../../../base/app/stores/appStore'
import { testID } from '../../../base/app/testId'
import type { RailDescriptor } from '../../../base/schemas/descriptor/rail'
import { Image } from '../../../kit/components/images/Image'
import { View } from '../../../kit/focus/primitives'
import { memoized } from '../../../kit/styles/memoized'
import { mutedOnPageColor, pageColors } from '../../../kit/styles/pageColors'
import { getContributorSubtitle } from '../../../services/details/contributorScreens'
import { type TileLook, useTileLook } from '../look'
import { TileBox } from '../TileBox'
import { tileTextStyles } from '../texts/styles'
import { renderText, renderTitle } from '../texts/TileBelowText'
import { type PersonProps, portraitUrl } from './personProps'

const FILL = { width: '100%', height: '100%' }

/**
 * `onLongPress` is taken out so that `TileBox` doesn't receive it.
 */
export function ContributorCard({ onLongPress, ...tile }: PersonProps) {
  const { item, styling, sizing } = tile
  // The role line comes from the rail's source, not from the item's own `role`.
  const role = useAppStore(() => getContributorSubtitle(styling.source))
  const { look, portrait, textColumn, name, subtitle } = cardLook(useTileLook(tile), sizing, styling)
  // The image is requested at the size of the drawn portrait.
  const uri = portraitUrl(item.image, portrait.width)
  // Both texts show unless their setting is exactly false, so a rail without text settings has
  // both.
  return (
    <TileBox
      tile={tile}
      look={look}
      supportsHeroLink={false}
      testID={testID('contributor_card', 'tile', item._id ?? item.name)}
    >
      <View style={portrait}>
        {uri && <Image key={uri} uri={uri} testID="contributor_card_image_element" style={FILL} />}
      </View>
      <View style={textColumn}>
        {styling.texts?.show_title !== false && renderTitle(item.name, name)}
        {styling.texts?.show_subtext !== false && renderText(role, subtitle)}
      </View>
    </TileBox>
  )
}

const cardLook = memoized((look: TileLook, { contentHeight }: TileSizing, { placement, texts }: RailDescriptor) => {
  // Leaves a scaled 8 above and below: a height of 100 with `s(8)` as 8 gives a side of 84.
  const side = contentHeight - 2 * s(8)
  const shape = placement?.artwork_shape ?? 'Round'
  const { title, subtext } = tileTextStyles(texts)
  const backgroundColor = placement?.card_background_color || '#2A2A2E'
  // The padding makes up for the border, so both together measure `s(8)`; with a thicker border
  // the padding stops at 0 instead of turning negative. Keys after the spreads override what the
  // shared look and the page colours set.
  const box = {
    ...look.box,
    ...pageColors(backgroundColor),
    flexDirection: 'row',
    paddingHorizontal: Math.max(s(8) - look.pressableStyles.borderWidth, 0),
    borderRadius: s(8),
    borderColor: 'transparent',
    backgroundColor,
  } as const
  // The fill is transparent, which leaves the card's colour to the box. A round portrait uses its
  // whole side as radius, which CSS reduces to a circle; `Square` gets none and other shapes a
  // slight rounding.
  return {
    look: { ...look, box, fill: { backgroundColor: 'transparent' } },
    portrait: {
      width: side,
      height: side,
      overflow: 'hidden',
      borderRadius: shape === 'Round' ? side : shape === 'Square' ? 0 : s(8),
      backgroundColor: 'rgba(255,255,255,0.08)',
    },
    textColumn: { flex: 1, marginLeft: s(10) },
    name: { ...title, fontWeight: 'bold' },
    subtitle: { ...subtext, color: texts?.subtext_color || mutedOnPageColor('#a1a1a1'), fontWeight: 'normal' },
  } as const
})
