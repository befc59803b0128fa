// The tile of a genre or menu: a label on an image or a gradient.
import { getCorrectStoragePrefix } from '../../../base/app/items/storagePrefix'
import { getFontSize } from '../../../base/app/layout/fontSize'
import { s } from '../../../base/app/layout/sizes'
import type { RailDescriptor } from '../../../base/schemas/descriptor/rail'
import { Image } from '../../../kit/components/images/Image'
import { Text } from '../../../kit/components/texts/Text'
import { StyleSheet, View } from '../../../kit/focus/primitives'
import { mixColors } from '../../../kit/styles/colors'
import { memoized } from '../../../kit/styles/memoized'
import { OVER_IMAGE_COLORS, pageColors } from '../../../kit/styles/pageColors'
import { type TileLook, useTileLook } from '../look'
import type { TileProps } from '../props'
import { TileBox } from '../TileBox'
import { tileTextStyles } from '../texts/styles'

export type NavigationTileItem = {
  _id?: string
  styling?: { image?: string; background1?: string; background2?: string }
}

/**
 * The item type is left open, and a press hands over only an id, so entries needn't be content
 * items.
 */
export type NavigationTileProps<Item> = Omit<TileProps, 'item' | 'onPress' | 'onLongPress'> & {
  item: Item
  onPress?: (id: string) => void
}

type Props = { tile: NavigationTileProps<NavigationTileItem>; kind: 'genre' | 'menu'; label: string; testID: string }

/**
 * Builds the tile for both kinds; `kind` decides on padding, line limit, background and test ids.
 * The caller's label also goes to `TileBox`, so the visible text is hidden from assistive
 * technology.
 */
export function NavigationTile({ tile, kind, label, testID }: Props) {
  const { item, styling, sizing } = tile
  const look = useTileLook(tile)
  const { image, background1, background2 } = item.styling ?? {}
  const defaultColor = look.pressableStyles.backgroundColor
  const isGenre = kind === 'genre'
  // An empty colour counts as missing. With only `background1` set, the gradient runs from it to
  // the default colour; with neither, both ends are the default.
  const [from, to] = [background1 || defaultColor, background2 || defaultColor]
  // A genre with an image gets a plain background instead of a gradient; a menu tile keeps its
  // gradient behind the image.
  const background =
    image && isGenre
      ? { backgroundColor: look.imageStyles.background }
      : { backgroundImage: `linear-gradient(${from}, ${to})` }
  // `TileBox` receives just the id, or an empty string without one. The text colours depend on
  // what lies behind: over an image they are fixed, over a gradient they follow the mix of its two
  // ends.
  return (
    <TileBox
      tile={{ ...tile, item: { _id: item._id ?? '' } }}
      look={look}
      supportsHeroLink={false}
      label={label}
      testID={testID}
    >
      <View
        testID={isGenre ? 'genre_image_view_container' : undefined}
        style={[contentStyle(look), image ? OVER_IMAGE_COLORS : pageColors(mixColors(from, to)), background]}
      >
        {image && (
          <Image
            key={image}
            uri={getCorrectStoragePrefix({ imageUrl: image, width: sizing.imageWidth, height: sizing.imageHeight })}
            testID={`${kind}_image_element`}
            style={FILL}
          />
        )}
        <Text
          aria-hidden
          testID={`${kind}_text_label`}
          numberOfLines={isGenre ? 2 : undefined}
          style={labelStyle(styling.texts, isGenre)}
        >
          {label}
        </Text>
      </View>
    </TileBox>
  )
}

const FILL = { ...StyleSheet.absoluteFill, width: '100%', height: '100%' }

/**
 * Clipping belongs here, because the image fills this box and would otherwise show square corners.
 */
const contentStyle = memoized(
  ({ imageBorderRadius: borderRadius }: TileLook) =>
    ({ ...StyleSheet.absoluteFill, justifyContent: 'center', overflow: 'hidden', borderRadius }) as const,
)

/**
 * Size and alignment come after the shared title style, so they override it.
 */
const labelStyle = memoized(
  (texts: RailDescriptor['texts'], isPadded: boolean) =>
    ({
      ...tileTextStyles(texts).title,
      fontSize: getFontSize('text-lg'),
      textAlign: 'center',
      paddingHorizontal: isPadded ? s(10) : 0,
    }) as const,
)
