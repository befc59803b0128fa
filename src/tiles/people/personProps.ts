import { getCorrectStoragePrefix } from '../../app/items/storagePrefix'
import { isMissingPicture } from '../../styles/mediaAssetImage'
import type { TileProps, TileSubject } from '../tileProps'

export type PersonProps = TileProps<TileSubject & { image?: string; role?: string }>

/** `undefined` for a missing image, so that no request is sent. */
export const portraitAddress = (imageUrl: string | undefined, side: number): string | undefined =>
  isMissingPicture(imageUrl)
    ? undefined
    : getCorrectStoragePrefix({ imageUrl, width: side, height: side, contentType: 'Actors' })
