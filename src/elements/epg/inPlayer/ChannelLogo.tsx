import { getCorrectStoragePrefix } from '../../../base/app/items/storagePrefix'
import { s } from '../../../base/app/layout/sizes'
import type { ContentItem } from '../../../base/schemas/contentItem'
import { Image } from '../../../kit/components/images/Image'

export function ChannelLogo({ channel, size, testID }: { channel: ContentItem; size: number; testID?: string }) {
  const dimensions = { width: size, height: size }
  const image = { imageUrl: channel.images?.square, contentType: 'Channels', aspectRatio: '1:1' }
  return (
    <Image
      testID={testID}
      uri={getCorrectStoragePrefix({ ...image, ...dimensions })}
      style={{ ...dimensions, borderRadius: s(4) }}
    />
  )
}
