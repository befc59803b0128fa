import { getCorrectStoragePrefix } from '../../../../base/app/items/storagePrefix'
import { getContentAreaWidth } from '../../../../base/app/layout/contentWidth'
import { getButtonRowBottom } from '../../../../kit/components/buttons/BackAndShareRow'
import { Image } from '../../../../kit/components/images/Image'
import { View } from '../../../../kit/focus/primitives'
import { getImageStyles } from '../../../../kit/styles/elementStyles'
import type { DetailsItem } from '../../../../services/details/detailsItem'

/** The widescreen image of a short, between the buttons at the top and the texts that begin at `contentTop`. */
export function ShortCoverPortrait({ item, contentTop }: { item: DetailsItem; contentTop: number }) {
  const width = Math.round(getContentAreaWidth() * 0.85)
  const { radius } = getImageStyles()
  const imageUrl = item.images?.widescreen
  if (!imageUrl) return null
  const size = { width, height: Math.round(width * 0.5625) }
  const top = getButtonRowBottom()
  return (
    <View
      testID="details_portrait_short_cover_container"
      style={{
        position: 'absolute',
        top,
        width: '100%',
        height: contentTop - top,
        alignItems: 'center',
        justifyContent: 'center',
      }}
    >
      <Image
        uri={getCorrectStoragePrefix({ imageUrl, contentType: 'Shorts', ...size })}
        style={{ ...size, borderRadius: radius }}
      />
    </View>
  )
}
