import { getCorrectStoragePrefix } from '../../base/app/items/storagePrefix'

/** A name without a path belongs to the images of the channels. */
export const guideLogoUrl = (name: string | undefined, size: { width: number; height?: number }): string | undefined =>
  name && getCorrectStoragePrefix({ imageUrl: name, ...size, contentType: name.includes('/') ? undefined : 'Channels' })
