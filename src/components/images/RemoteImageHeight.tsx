import { useState } from 'react'
import { Image, type ImageProps } from './Image'
import { useImageSize } from './imageSize'

type Props = ImageProps & { uri: string; desiredHeight: number }

/** A picture of this height, as wide as its shape asks for. It is measured once: later pictures get the same shape. */
export function RemoteImageHeight({ desiredHeight, style, ...image }: Props) {
  const size = useImageSize(useState(image.uri)[0])
  const width = size ? (desiredHeight / size.height) * size.width : 0
  return (
    <Image
      testID="remoteimage_height_image_element"
      {...image}
      style={[style, { width, height: desiredHeight, flexShrink: 0 }]}
    />
  )
}
