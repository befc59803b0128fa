import { useRef, useState } from 'react'
import { awakeTimeMs } from '../../../base/app/clocks/deviceClock'
import { getCorrectStoragePrefix } from '../../../base/app/items/storagePrefix'
import { Image, type ImageProps } from './Image'
import { type ImageSize, useImageSize } from './imageSize'

export type FittedImageProps = ImageProps & {
  /** The image whose natural size is measured. It is also shown, unless there is an `orgImage`. */
  uri: string
  orgImage?: string
  contentType?: string
  /** The height that the layout reserves. A higher image that loads late grows upwards. */
  reservedHeight?: number
}

type Props = FittedImageProps & {
  /** Returns the box for an image of this natural size. */
  sizeFor: (naturalSize: ImageSize) => ImageSize
}

const NO_SIZE = { width: 0, height: 0 }
/** If the first image is measured later than this, all images count as late (see `reservedHeight`). */
const LATE_MS = 300

/** After a change of `uri`, the box keeps its size until the new image is measured. */
export function FittedImage({ uri, orgImage, contentType, reservedHeight, sizeFor, style, ...image }: Props) {
  const naturalSize = useImageSize(uri, image.onError)
  const box = useRef(NO_SIZE)
  const [openedAt] = useState(() => awakeTimeMs())
  const isLate = useRef<boolean>(undefined)
  if (naturalSize) {
    box.current = sizeFor(naturalSize)
    isLate.current ??= awakeTimeMs() - openedAt > LATE_MS
  }
  const growsUpwards = isLate.current && reservedHeight !== undefined
  const margins = growsUpwards && { marginTop: Math.min(0, reservedHeight - box.current.height), marginBottom: 0 }
  const source = orgImage ? getCorrectStoragePrefix({ imageUrl: orgImage, contentType, ...box.current }) : uri
  return <Image key={uri} {...image} uri={naturalSize && source} style={[box.current, style, margins]} />
}
