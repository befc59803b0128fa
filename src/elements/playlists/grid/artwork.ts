// Selects the covers for a playlist's tile, and how they are arranged.
import { getCorrectStoragePrefix } from '../../../base/app/items/storagePrefix'
import { s } from '../../../base/app/layout/sizes'

/** `offset` is the depth in a stack, 0 for the front card. */
export type ArtworkLayer = { image?: string; offset: number }

const STACK_STEP = 7

export const stackStep = () => s(STACK_STEP)

/** How far the deeper cards of a stack rise above its front card. */
export const stackPeek = (layers: number): number => Math.max(0, layers - 1) * stackStep()

export function playlistTileLayers(addresses: readonly string[], kind: string): ArtworkLayer[] {
  const images = addresses.filter(Boolean).slice(0, kind === 'audio' ? 4 : 3)
  if (images.length === 0) return [{ offset: 0 }]
  return images.map((image, index) => ({ image, offset: kind === 'audio' ? 0 : index }))
}

export function playlistArtworkVariant(hasImage: boolean, isCollage: boolean): 'empty' | 'stack' | 'collage' {
  if (!hasImage) return 'empty'
  return isCollage ? 'collage' : 'stack'
}

/** Without an image, the result is an empty text. */
export const resolvePlaylistImage = (
  imageUrl: string | undefined,
  contentType: string,
  width: number,
  height: number,
  blur?: boolean,
): string => (imageUrl ? getCorrectStoragePrefix({ imageUrl, contentType, width, height, blur }) : '')
