import { useState } from 'react'
import { Image, type ImageProps } from './Image'
import { useImageSize } from './imageSize'

type Props = ImageProps & { uri: string; desiredWidth: number }

/** The first `uri` is measured; later images get its aspect ratio. */
export function RemoteImage({ desiredWidth, style, ...image }: Props) {
  const size = useImageSize(useState(image.uri)[0])
  const height = size ? (desiredWidth / size.width) * size.height : 0
  return (
    <Image
      testID="remoteimage_image_element"
      {...image}
      style={[style, { width: desiredWidth, height, flexShrink: 0 }]}
    />
  )
}
