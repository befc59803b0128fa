/*
 * Lays a short's widescreen image over the poster, centred in the gap between the button row and
 * the texts. Without such an image it draws nothing.
 */
import { getCorrectStoragePrefix } from '../../../app/items/storagePrefix'
import { getContentAreaWidth } from '../../../app/layout/contentWidth'
import { getButtonRowBottom } from '../../../components/buttons/BackAndShareRow'
import { Image } from '../../../components/images/Image'
import { View } from '../../../focus/primitives'
import { useImageStyles } from '../../../styles/elementStyles'
import type { DetailsItem } from '../../service/detailsItem'

/** The widescreen image of a short, between the buttons at the top and the texts that begin at `contentTop`. */
export function ShortCoverPortrait({ item, contentTop }: { item: DetailsItem; contentTop: number }) {
  // With a content area of 400 the image is 340 wide and, by the factor below, 191 high.
  const width = Math.round(getContentAreaWidth() * 0.85)
  const { radius } = useImageStyles()
  const imageUrl = item.images?.widescreen
  if (!imageUrl) return null
  // Used for the request to the storage and for the drawn image, so that the two sizes agree.
  const size = { width, height: Math.round(width * 0.5625) }
  // With the buttons ending at 60 and the texts starting at 320, the box is 260 high.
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
