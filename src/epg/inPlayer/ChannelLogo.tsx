import { getCorrectStoragePrefix } from '../../app/items/storagePrefix'
import { s } from '../../app/layout/sizes'
import { Image } from '../../components/images/Image'
import type { ContentItem } from '../../schemas/contentItem'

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
