import { isPWA, isWeb } from '../../app/device/platform'
import { s } from '../../app/layout/sizes'
import { FittedImage, type FittedImageProps } from './FittedImage'
import { fitToBox } from './fittedSize'

type Props = FittedImageProps & {
  /** 0: only the height counts. */
  desiredWidth: number
  desiredHeight?: number
}

/** Browser pages have room for higher pictures. */
const HEIGHT_FACTOR_IN_BROWSERS = 1.7

/** A picture as large as fits into this box. */
export function RemoteImageHeightWidth({ desiredWidth, desiredHeight = 0, style, ...image }: Props) {
  const maxHeight = desiredHeight * (isWeb() && !isPWA() ? HEIGHT_FACTOR_IN_BROWSERS : 1)
  return (
    <FittedImage
      testID="remoteimage_element"
      {...image}
      sizeFor={picture => fitToBox(picture, desiredWidth, maxHeight)}
      style={[{ marginVertical: desiredHeight ? s(15) : 0 }, style]}
    />
  )
}
