// Which covers stand for a playlist, and how they are put together.
import { getCorrectStoragePrefix } from '../../app/items/storagePrefix'
import { s } from '../../app/layout/sizes'

/** `offset`: its depth in a stack, from the front card's 0. */
export type ArtworkLayer = { image?: string; offset: number }

const STACK_STEP = 7

export const stackStep = () => s(STACK_STEP)

/** How far the deeper cards of a stack rise above its front card. */
export const stackPeek = (layers: number): number => Math.max(0, layers - 1) * stackStep()

export function playlistTileLayers(addresses: readonly string[], kind: string): ArtworkLayer[] {
  const images = addresses.filter(Boolean).slice(0, kind === 'audio' ? 4 : 3)
  if (images.length === 0) return [{ offset: 0 }]
  return images.map((image, place) => ({ image, offset: kind === 'audio' ? 0 : place }))
}

export function playlistArtworkVariant(hasImage: boolean, isCollage: boolean): 'empty' | 'stack' | 'collage' {
  if (!hasImage) return 'empty'
  return isCollage ? 'collage' : 'stack'
}

/** A side of 0 is left to the picture. Without a picture there is no address. */
export const resolvePlaylistImage = (
  imageUrl: string | undefined,
  contentType: string,
  width: number,
  height: number,
  blur?: boolean,
): string => (imageUrl ? getCorrectStoragePrefix({ imageUrl, contentType, width, height, blur }) : '')
