import { getCorrectStoragePrefix } from '../../../base/app/items/storagePrefix'
import { s } from '../../../base/app/layout/sizes'
import { RemoteImageHeightWidth } from '../../../kit/components/images/RemoteImageHeightWidth'
import { getImageStyles } from '../../../kit/styles/elementStyles'
import type { CatalogueFeed } from '../navigation'

type Props = { feed: CatalogueFeed | null; image: string | undefined; width: number; height: number }

/** False for the operator's images of the feed, which are fallbacks for articles without an image. */
const isArticleImage = (feed: CatalogueFeed | null, image: string | undefined): image is string =>
  Boolean(image) && image !== feed?.images?.background && image !== feed?.images?.widescreen

export const ArticleImage = ({ feed, image, width, height }: Props) =>
  isArticleImage(feed, image) && (
    <RemoteImageHeightWidth
      uri={getCorrectStoragePrefix({ imageUrl: image, width, contentType: 'Feed' })}
      desiredWidth={width}
      desiredHeight={height}
      style={{ flexShrink: 0, marginVertical: s(5), borderRadius: getImageStyles().radius }}
    />
  )
