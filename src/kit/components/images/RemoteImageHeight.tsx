import { useState } from 'react'
import { Image, type ImageProps } from './Image'
import { useImageSize } from './imageSize'

type Props = ImageProps & { uri: string; desiredHeight: number }

/** The first `uri` is measured; later images get its aspect ratio. */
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
