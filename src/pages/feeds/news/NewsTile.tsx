// The tile of an article: its image, with the texts on top.

import { getCorrectStoragePrefix } from '../../../base/app/items/storagePrefix'
import { getFontSize } from '../../../base/app/layout/fontSize'
import { s } from '../../../base/app/layout/sizes'
import { useStickyPerfFlags } from '../../../base/app/performance/performanceFlags'
import { a11yProps } from '../../../base/app/testId'
import { TileImage } from '../../../kit/components/images/TileImage'
import { Pressable, type PressableProps } from '../../../kit/components/Pressable'
import { Text } from '../../../kit/components/texts/Text'
import { View } from '../../../kit/focus/primitives'
import { isDark } from '../../../kit/styles/colors'
import { getImageStyles } from '../../../kit/styles/elementStyles'
import type { NewsItem } from '../../../services/feeds/feed'
import type { DetailsStyling } from '../../details/rows/rowProps'

type Props = Omit<PressableProps, 'style'> & {
  item: NewsItem
  index: number
  styling: DetailsStyling
  width: number
  /** Distance from the tile's edge to its image. */
  inset: number
  /** First words of the test id. */
  idParts: readonly string[]
  /** Returns a gradient that keeps the texts on the image legible. */
  shade: (color: string) => string
}

export function NewsTile({ item, index, styling, width, inset, idParts, shade, ...press }: Props) {
  const { title, description, image } = item
  const { background, radius } = getImageStyles(styling.override?.image)
  const { texts } = styling
  const height = Math.round((width * 9) / 16)
  const inside = { position: 'absolute', top: inset, left: inset, right: inset, bottom: inset } as const
  const isFlat = useStickyPerfFlags().gradients === 'flat'
  const shadeColor = isDark(texts?.title_color) ? '#ffffff' : '#000000'
  const line = { fontSize: getFontSize('text-base'), whiteSpace: 'normal' } as const
  return (
    <Pressable
      {...press}
      testID={a11yProps([...idParts, title || index]).testID}
      style={{ width, height, borderRadius: radius, backgroundColor: background }}
    >
      <View style={inside}>
        {image && (
          <TileImage
            uri={getCorrectStoragePrefix({ imageUrl: image, width, contentType: 'Feed' })}
            width="100%"
            height="100%"
            borderRadius={radius}
          />
        )}
      </View>
      <View style={{ ...inside, borderRadius: radius, background: isFlat ? `${shadeColor}73` : shade(shadeColor) }} />
      <View style={[inside, { justifyContent: 'flex-end', padding: s(10), gap: s(2) }]}>
        <Text
          numberOfLines={2}
          style={{ ...line, color: texts?.title_color || '#ffffff', fontWeight: texts?.title_bold ? 'bold' : 'normal' }}
        >
          {title}
        </Text>
        {texts?.show_subtext && description !== '' && (
          <Text
            numberOfLines={2}
            style={{ ...line, color: texts.subtext_color, fontWeight: texts.subtext_bold ? 'bold' : 'normal' }}
          >
            {description}
          </Text>
        )}
      </View>
    </Pressable>
  )
}
