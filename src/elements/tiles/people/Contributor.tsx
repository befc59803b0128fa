// Round tiles with the portraits of people.
import type { TileSizing } from '../../../base/app/layout/tileSizing'
import { testID } from '../../../base/app/testId'
import { Image } from '../../../kit/components/images/Image'
import { Text } from '../../../kit/components/texts/Text'
import { View } from '../../../kit/focus/primitives'
import { memoized } from '../../../kit/styles/memoized'
import { mutedOnPageColor } from '../../../kit/styles/pageColors'
import { getTopMargin } from '../../../kit/styles/tileMeasures'
import { type TileLook, useTileLook } from '../look'
import { TileBox } from '../TileBox'
import { tileTextStyles } from '../texts/styles'
import { type PersonProps, portraitUrl } from './personProps'

/** A portrait without texts. */
export const Actor = (tile: PersonProps) => <Portrait tile={tile} kind="actor" />

const CENTRED = { textAlign: 'center' } as const

/** A portrait with texts below it. */
export function Contributor(tile: PersonProps) {
  const { name, role } = tile.item
  // The caption stands outside the tile box, so `growth` has to be added to its top margin here.
  const { column, growth } = useTileLook(tile)
  const { texts, title, subtext } = tileTextStyles(tile.styling.texts)
  // An empty role hides its line even if the rail asks for it; if the title is off too, the
  // caption container isn't rendered at all.
  const showsRole = texts.show_subtext && Boolean(role)
  return (
    <View style={column}>
      <Portrait tile={tile} kind="contributor" />
      {(texts.show_title || showsRole) && (
        <View className="caption" testID="contributor_text_container" style={{ marginTop: getTopMargin() + growth }}>
          {texts.show_title && (
            <Text testID="contributor_name_text" numberOfLines={1} style={[title, CENTRED]}>
              {name}
            </Text>
          )}
          {showsRole && (
            <Text
              testID="contributor_role_text"
              numberOfLines={1}
              style={[subtext, CENTRED, { color: texts.subtext_color || mutedOnPageColor('#cccccc') }]}
            >
              {role}
            </Text>
          )}
        </View>
      )}
    </View>
  )
}

/**
 * Serves both kinds, which differ only in their test ids. Without a usable image the round tile
 * stays, with nothing in it. The `key` remounts the image when its address changes, so no state
 * carries over from one portrait to the next.
 */
function Portrait({ tile, kind }: { tile: PersonProps; kind: 'actor' | 'contributor' }) {
  const { item, sizing } = tile
  const look = circular(useTileLook(tile), sizing)
  const uri = portraitUrl(item.image, sizing.imageWidth)
  return (
    <TileBox tile={tile} look={look} supportsHeroLink={false} testID={testID(kind, 'tile', item._id ?? item.name)}>
      {uri && <Image key={uri} uri={uri} testID={`${kind}_image_element`} style={look.portrait} />}
    </TileBox>
  )
}

/**
 * Copies the look instead of changing it, and gives box, fill and portrait the same radius. That
 * radius is the full content height: CSS shrinks radii that exceed half a side, so the square
 * portrait becomes a circle as long as the height is at least half its side.
 */
const circular = memoized((look: TileLook, { contentHeight: borderRadius, imageWidth }: TileSizing) => {
  // Border and margin share the tile's width with the portrait: 150 less a border of 4 and a
  // margin of 6 leaves 140.
  const side = imageWidth - look.focusStyles.focusBorderHeight - look.imageStyles.margin
  return {
    ...look,
    box: { ...look.box, borderRadius },
    fill: { ...look.fill, borderRadius },
    portrait: { position: 'relative', width: side, height: side, borderRadius } as const,
  }
})
