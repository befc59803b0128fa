// The background image of a details page.
import { isTablet } from '../../../../base/app/device/platform'
import { getCorrectStoragePrefix } from '../../../../base/app/items/storagePrefix'
import { memo } from '../../../../base/app/layout/layoutMemo'
import { s } from '../../../../base/app/layout/sizes'
import { useOrientation, useRealDimensions } from '../../../../base/app/layout/windowDimensions'
import type { ContentItem } from '../../../../base/schemas/contentItem'
import { Image } from '../../../../kit/components/images/Image'
import { StyleSheet, View } from '../../../../kit/focus/primitives'
import type { DetailsSubject } from '../rowProps'
import { getImage, resolveDetailsPoster } from './detailsImage'
import { PreloadSwapBackdrop } from './PreloadSwapBackdrop'

const PORTRAIT_BLUR = 20
const FILL = { width: '100%', height: '100%' } as const

type Props = DetailsSubject & {
  channel?: ContentItem
  /** Replaces the item's background image, but not its poster. */
  image?: string
}

export const BackgroundImageNew = memo(function BackgroundImageNew({ image, ...subject }: Props) {
  const { width, height } = useRealDimensions()
  const isPortraitTablet = useOrientation() === 'portrait' && isTablet()
  const blur = isPortraitTablet ? PORTRAIT_BLUR : undefined
  const poster = isPortraitTablet ? resolveDetailsPoster(subject) : undefined
  const id = `helpers_landscape_${subject.type}`
  const uriOf = (imageUrl: string, request: { width: number; height: number; blur?: number }) =>
    getCorrectStoragePrefix({ imageUrl, contentType: subject.type, ...request })

  const posterWidth = Math.round(width * 0.9)
  const posterSize = { width: posterWidth, height: Math.round(posterWidth * 1.5) }
  return (
    <View testID={`helpers_landscape_main_${subject.type}_view_container`} style={StyleSheet.absoluteFill}>
      <View testID={`${id}_view_container`} style={FILL}>
        {poster ? (
          <Image testID={`${id}_poster_blur_fill`} uri={uriOf(poster, { width, height, blur })} style={FILL} />
        ) : image ? (
          <PreloadSwapBackdrop uri={uriOf(image, { width, height, blur })} style={FILL} />
        ) : (
          <View testID={`${id}_player_view_container`} style={FILL}>
            <Image uri={getImage({ ...subject, blur })} style={FILL} />
          </View>
        )}
      </View>
      {poster && (
        <View
          testID={`${id}_poster_view_container`}
          pointerEvents="none"
          style={{ position: 'absolute', top: s(20), width: '100%', alignItems: 'center' }}
        >
          <Image
            testID={`${id}_poster_image`}
            uri={uriOf(poster, posterSize)}
            style={{ ...posterSize, borderRadius: s(8) }}
          />
        </View>
      )}
    </View>
  )
})
