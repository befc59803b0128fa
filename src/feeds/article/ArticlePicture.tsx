import { getCorrectStoragePrefix } from '../../app/items/storagePrefix'
import { s } from '../../app/layout/sizes'
import { RemoteImageHeightWidth } from '../../components/images/RemoteImageHeightWidth'
import { getImageStyles } from '../../styles/elementStyles'
import type { CatalogueFeed } from '../feedNavigation'

type Props = { feed: CatalogueFeed | null; image: string | undefined; width: number; height: number }

/** An article without a picture has one of the feed's in the lists, which isn't repeated inside it. */
const isOwnPicture = (feed: CatalogueFeed | null, image: string | undefined): image is string =>
  Boolean(image) && image !== feed?.images?.background && image !== feed?.images?.widescreen

export const ArticlePicture = ({ feed, image, width, height }: Props) =>
  isOwnPicture(feed, image) && (
    <RemoteImageHeightWidth
      uri={getCorrectStoragePrefix({ imageUrl: image, width, contentType: 'Feed' })}
      desiredWidth={width}
      desiredHeight={height}
      style={{ flexShrink: 0, marginVertical: s(5), borderRadius: getImageStyles().radius }}
    />
  )
