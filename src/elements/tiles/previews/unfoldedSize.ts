import { getCorrectStoragePrefix } from '../../../base/app/items/storagePrefix'
import type { TileSizing } from '../../../base/app/layout/tileSizing'
import { isMissingImage } from '../../../kit/styles/mediaAssetImage'
import type { Tile } from '../useTile'

export const unfoldedWidth = ({ contentHeight }: TileSizing) => contentHeight * 1.77

export function backdropUrl({ data, sizing }: Tile): string {
  const imageUrl = data.images?.background
  const size = { width: unfoldedWidth(sizing), height: sizing.imageHeight, aspectRatio: '16:9' }
  return isMissingImage(imageUrl) ? '' : getCorrectStoragePrefix({ imageUrl, ...size, contentType: data._contentType })
}
