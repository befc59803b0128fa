import { getCorrectStoragePrefix } from '../../app/items/storagePrefix'

/** The logo that a channel's row of the guide names. A bare name lies among the pictures of the channels. */
export const guideLogo = (name: string | undefined, size: { width: number; height?: number }): string | undefined =>
  name && getCorrectStoragePrefix({ imageUrl: name, ...size, contentType: name.includes('/') ? undefined : 'Channels' })
