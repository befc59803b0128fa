import { useRef, useState } from 'react'
import { getCorrectStoragePrefix } from '../../app/items/storagePrefix'
import { Image, type ImageProps } from './Image'
import { type ImageSize, useImageSize } from './imageSize'

export type FittedImageProps = ImageProps & {
  /** The picture that is measured, and drawn unless `orgImage` names the one to ask for at the size of the box. */
  uri: string
  orgImage?: string
  contentType?: string
  /** The height that is kept for it. What comes late grows beyond it upwards: buttons below may be under a finger. */
  keptHeight?: number
}

type Props = FittedImageProps & {
  /** The box for a picture of this natural size. */
  sizeFor: (picture: ImageSize) => ImageSize
}

const NO_SIZE = { width: 0, height: 0 }
/** Nobody has aimed at a button before. */
const LATE_MS = 300

/** A picture in a box that follows its shape. Until the next one is measured, the box of the one before stays. */
export function FittedImage({ uri, orgImage, contentType, keptHeight, sizeFor, style, ...image }: Props) {
  const picture = useImageSize(uri, image.onError)
  const box = useRef(NO_SIZE)
  const [openedAt] = useState(() => performance.now())
  const isLate = useRef<boolean>(undefined)
  if (picture) {
    box.current = sizeFor(picture)
    isLate.current ??= performance.now() - openedAt > LATE_MS
  }
  const rises = isLate.current && keptHeight !== undefined
  const place = rises && { marginTop: Math.min(0, keptHeight - box.current.height), marginBottom: 0 }
  const source = orgImage ? getCorrectStoragePrefix({ imageUrl: orgImage, contentType, ...box.current }) : uri
  return <Image key={uri} {...image} uri={picture && source} style={[box.current, style, place]} />
}
