import { FittedImage, type FittedImageProps } from './FittedImage'
import { fitToArea } from './fittedSize'

type Props = FittedImageProps & { targetArea: number; maxWidth?: number; maxHeight?: number }

export const RemoteImageByArea = ({ targetArea, maxWidth, maxHeight, ...image }: Props) => (
  <FittedImage
    testID="remoteimage_by_area_element"
    contentFit="contain"
    {...image}
    sizeFor={naturalSize => fitToArea(naturalSize, targetArea, { maxWidth, maxHeight })}
  />
)
