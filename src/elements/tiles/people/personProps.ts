/*
 * Defines the props shared by the tiles of people and resolves their portraits: a missing image
 * gives undefined, so callers render none, and others are requested as squares.
 */
import { getCorrectStoragePrefix } from '../../../base/app/items/storagePrefix'
import { isMissingImage } from '../../../kit/styles/mediaAssetImage'
import type { BaseTileItem, TileProps } from '../props'

export type PersonProps = TileProps<BaseTileItem & { image?: string; role?: string }>

export const portraitUrl = (imageUrl: string | undefined, side: number): string | undefined =>
  isMissingImage(imageUrl)
    ? undefined
    : getCorrectStoragePrefix({ imageUrl, width: side, height: side, contentType: 'Actors' })
