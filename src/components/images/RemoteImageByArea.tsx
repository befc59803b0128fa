import { FittedImage, type FittedImageProps } from './FittedImage'
import { fitToArea } from './fittedSize'

type Props = FittedImageProps & { targetArea: number; maxWidth?: number; maxHeight?: number }

/** A picture that covers this area, whatever its shape: for logos of equal weight. */
export const RemoteImageByArea = ({ targetArea, maxWidth, maxHeight, ...image }: Props) => (
  <FittedImage
    testID="remoteimage_by_area_element"
    contentFit="contain"
    {...image}
    sizeFor={picture => fitToArea(picture, targetArea, { maxWidth, maxHeight })}
  />
)
