import { getCorrectStoragePrefix } from '../../app/items/storagePrefix'
import { s } from '../../app/layout/sizes'
import { Image } from '../../components/images/Image'
import type { ContentItem } from '../../schemas/contentItem'

export function ChannelLogo({ channel, edge, testID }: { channel: ContentItem; edge: number; testID?: string }) {
  const size = { width: edge, height: edge }
  const picture = { imageUrl: channel.images?.square, contentType: 'Channels', aspectRatio: '1:1' }
  return (
    <Image
      testID={testID}
      uri={getCorrectStoragePrefix({ ...picture, ...size })}
      style={{ ...size, borderRadius: s(4) }}
    />
  )
}
