// The shape and the image of an item in a row of mixed types.
import type { TileShape } from '../../../base/app/items/adapterTypes'
import { getContentAdapter, getSubItemAdapter, hasContentAdapter } from '../../../base/app/items/contentAdapters'
import { getCorrectStoragePrefix } from '../../../base/app/items/storagePrefix'
import { isSubItemData } from '../../../base/schemas/subItem'
import { isMissingImage, type MediaAsset } from '../../../kit/styles/mediaAssetImage'
import { isSlide } from '../../../services/content/catalogue/slides'
import type { TileItem } from '../props'

const SQUARE_ROLES = ['square', 'widescreen', 'background', 'poster'] as const

const SHAPES = {
  Widescreen: { aspectRatio: '16:9', roles: ['widescreen', 'background', 'square', 'poster', 'tile', 'logo'] },
  Rectangle: { aspectRatio: '2:3', roles: ['poster', 'square', 'widescreen', 'background'] },
  Square: { aspectRatio: '1:1', roles: SQUARE_ROLES },
  Round: { aspectRatio: '1:1', roles: SQUARE_ROLES },
} as const

export function mixedShapeOf(item: TileItem): TileShape {
  const type = item._contentType ?? ''
  if (isSubItemData(item)) return getSubItemAdapter(type).mixedTileShape
  return hasContentAdapter(type) ? getContentAdapter(type).uiConfig.mixedTileShape : 'Widescreen'
}

export const resolveMixedImage = (images: MediaAsset['images'], shape: TileShape): string =>
  firstPresent(images, SHAPES[shape].roles)

type Images = MediaAsset['images']

const firstPresent = (images: Images, roles: readonly (keyof NonNullable<Images>)[]): string =>
  roles.map(role => images?.[role]).find(url => !isMissingImage(url)) ?? ''

type Size = { width: number; height: number }

/** Size of an image that is smaller than its frame; `undefined` for one that fills it. */
export function insetImageSize(shape: TileShape, frameHeight: number): Size | undefined {
  if (shape === 'Widescreen') return undefined
  const height = (frameHeight * { Rectangle: 113, Square: 95, Round: 100 }[shape]) / 129
  return { width: shape === 'Rectangle' ? (height * 76) / 113 : height, height }
}

/** The URL of the item's image, or of the image of a channel's programme; empty if there is none. */
export function mixedImageUrl(item: TileItem, shape: TileShape, size: Size, blur?: number): string {
  const { _contentType: contentType, images, program } = item as MediaAsset
  if (contentType === 'Channels' && program?.m) return program.m
  const slide: unknown = item
  const channelImage = contentType === 'Channels' ? firstPresent(images, ['square', 'tile']) : undefined
  const imageUrl = isSlide(slide) ? slide.url : (channelImage ?? resolveMixedImage(images, shape))
  const { aspectRatio } = SHAPES[shape]
  return imageUrl ? getCorrectStoragePrefix({ imageUrl, ...size, contentType, aspectRatio, blur }) : ''
}
