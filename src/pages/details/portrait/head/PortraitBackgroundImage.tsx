import { getCorrectStoragePrefix } from '../../../../base/app/items/storagePrefix'
import { getContentAreaWidth } from '../../../../base/app/layout/contentWidth'
import { s } from '../../../../base/app/layout/sizes'
import { useRealDimensions } from '../../../../base/app/layout/windowDimensions'
import { ScreenNames } from '../../../../base/app/routes/screenNames'
import { Image } from '../../../../kit/components/images/Image'
import { View } from '../../../../kit/focus/primitives'
import type { DetailsSubject } from '../../rows/rowProps'
import { portraitPoster } from './portraitPoster'

const CORNER = 10

/** The poster at the top of a portrait page. */
export function PortraitBackgroundImage(subject: DetailsSubject) {
  const windowWidth = useRealDimensions().width
  const contentWidth = getContentAreaWidth()
  const width = contentWidth - s(25)
  const poster = portraitPoster(subject)
  // A menu beside the page doesn't change the requested size.
  const request = { width: windowWidth - s(25), height: Math.round(1.5 * windowWidth - 10), contentType: subject.type }
  return (
    <View
      testID="helpers_portrait_background_image_view_container"
      style={{ position: 'absolute', top: s(10), left: s(12.5), width, overflow: 'hidden' }}
    >
      {poster && (
        <Image
          uri={getCorrectStoragePrefix({ ...poster, ...request })}
          contentFit={subject.type === ScreenNames.Seasons ? 'contain' : 'cover'}
          style={{
            width,
            height: 1.5 * contentWidth - s(10),
            borderTopLeftRadius: CORNER,
            borderTopRightRadius: CORNER,
          }}
        />
      )}
    </View>
  )
}
