import { isPWA, isWeb } from '../../../base/app/device/platform'
import { s } from '../../../base/app/layout/sizes'
import { FittedImage, type FittedImageProps } from './FittedImage'
import { fitToBox } from './fittedSize'

type Props = FittedImageProps & {
  /** With 0, the width isn't limited. */
  desiredWidth: number
  desiredHeight?: number
}

const HEIGHT_FACTOR_IN_BROWSERS = 1.7

export function RemoteImageHeightWidth({ desiredWidth, desiredHeight = 0, style, ...image }: Props) {
  const maxHeight = desiredHeight * (isWeb() && !isPWA() ? HEIGHT_FACTOR_IN_BROWSERS : 1)
  return (
    <FittedImage
      testID="remoteimage_element"
      {...image}
      sizeFor={naturalSize => fitToBox(naturalSize, desiredWidth, maxHeight)}
      style={[{ marginVertical: desiredHeight ? s(15) : 0 }, style]}
    />
  )
}
