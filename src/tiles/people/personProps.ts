import { getCorrectStoragePrefix } from '../../app/items/storagePrefix'
import { isMissingPicture } from '../../styles/mediaAssetImage'
import type { TileProps, TileSubject } from '../tileProps'

export type PersonProps = TileProps<TileSubject & { image?: string; role?: string }>

/** Nothing is asked for where there is no picture. */
export const portraitAddress = (imageUrl: string | undefined, side: number): string | undefined =>
  isMissingPicture(imageUrl)
    ? undefined
    : getCorrectStoragePrefix({ imageUrl, width: side, height: side, contentType: 'Actors' })
