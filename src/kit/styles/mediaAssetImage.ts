// Chooses which of an item's images a tile shows, and builds the URL of that image.
import { useMemo } from 'react'
import { getLiveImage, getTimedImage } from '../../base/app/items/channelStills'
import { getContentAdapter, hasContentAdapter } from '../../base/app/items/contentAdapters'
import type { RailTypeInternal } from '../../base/app/items/railTypes'
import { getCorrectStoragePrefix } from '../../base/app/items/storagePrefix'
import { useCurrentScreenName } from '../../base/app/routes/currentScreen'
import { ScreenNames } from '../../base/app/routes/screenNames'
import { MISSING_IMAGE } from '../../base/schemas/normalizeContentItem'

type ImageSizing = { imageWidth: number; imageHeight: number }

type Images = { [Role in (typeof FALLBACK_ORDER)[number]]?: string }

/** The fields of an item that are read here. A channel may contain a programme. */
export type MediaAsset = {
  _contentType?: string
  /** Set for an entry in a list of providers, whose image is the provider's logo. */
  _provider?: unknown
  images?: Images
  program?: { m?: string; s?: number | string | null }
  interactivetv?: { preview_enabled?: boolean | string | null }
  streams?: { urls?: { standard_url?: string } }
}

type MediaAssetImageRequest = {
  data: MediaAsset | null | undefined
  sizing: ImageSizing
  tileType: RailTypeInternal
  blur?: boolean | number
}

type MediaAssetImage = {
  /** Empty if the item has no suitable image. */
  imageUrl: string
  /** Another image of the item replaces the missing one, and is blurred. */
  isFallback: boolean
  displayWidth: number
  displayHeight: number
}

const FALLBACK_ORDER = ['widescreen', 'background', 'square', 'poster', 'tile', 'logo'] as const

export const isMissingImage = (image: string | undefined) => !image || image === MISSING_IMAGE

export function useMediaAssetImage({ data, sizing, tileType, blur }: MediaAssetImageRequest) {
  const screen = useCurrentScreenName()
  const { imageWidth, imageHeight } = sizing
  const image = useMemo(
    () => mediaAssetImage({ data, sizing: { imageWidth, imageHeight }, tileType, blur }, screen),
    [data, imageWidth, imageHeight, tileType, blur, screen],
  )
  const urls = useMemo(() => {
    const urlOf = (image: string | undefined, size: ImageSizing, aspectRatio?: string) =>
      image && !isMissingImage(image) ? imageUrlOf(data, image, size, aspectRatio) : ''
    return {
      getPosterUrl: (size: ImageSizing) => urlOf(data?.images?.poster, size, '2:3'),
      getBackdropUrl: (size: ImageSizing) => urlOf(data?.images?.background, size, '16:9'),
      getImageByUrl: (image: string, size: ImageSizing) => urlOf(image, size),
    }
  }, [data])
  return useMemo(() => ({ ...image, ...urls }), [image, urls])
}

const imageUrlOf = (
  data: MediaAsset | null | undefined,
  imageUrl: string,
  { imageWidth: width, imageHeight: height }: ImageSizing,
  aspectRatio?: string,
  blur?: boolean | number,
) => getCorrectStoragePrefix({ imageUrl, width, height, contentType: data?._contentType, aspectRatio, blur })

export function mediaAssetImage(request: MediaAssetImageRequest, screen: string): MediaAssetImage {
  const { data, blur } = request
  const { image = '', scale = 1, aspectRatio } = chooseImage(request, screen)
  const { imageWidth, imageHeight } = request.sizing
  const displayWidth = imageWidth * scale
  // Round images are as high as they are wide.
  const displayHeight = request.tileType === 'Round' ? displayWidth : imageHeight * scale
  const shown = (imageUrl: string, isFallback = false) => ({ imageUrl, isFallback, displayWidth, displayHeight })
  const size = { imageWidth: displayWidth, imageHeight: displayHeight }

  if (data?._provider) return shown(image)
  if (!isMissingImage(image)) return shown(imageUrlOf(data, image, size, aspectRatio, blur))
  const fallback = FALLBACK_ORDER.map(role => data?.images?.[role]).find(candidate => !isMissingImage(candidate))
  return fallback ? shown(imageUrlOf(data, fallback, size, aspectRatio, true), true) : shown('')
}

type ImageChoice = { image?: string; scale?: number; aspectRatio?: string }

const ASPECT_RATIOS = { widescreen: '16:9', square: '1:1', poster: '2:3' }

function chooseImage({ data, sizing, tileType }: MediaAssetImageRequest, screen: string): ImageChoice {
  const images = data?.images
  // The logos of channels and cams need a margin.
  const isLogo = [screen, data?._contentType].some(name => name === 'Channels' || name === 'Cams')
  const scale = isLogo ? 0.8 : 1
  switch (tileType) {
    case 'Widescreen':
    case 'Player':
      return { image: wideImage(data, sizing, screen), aspectRatio: '16:9' }
    case 'Banner':
    case 'Filter':
      return { image: wideImage(data, sizing, screen) }
    case 'Long':
      return { image: images?.square || images?.widescreen || images?.background }
    case 'Rectangle':
      return { image: images?.poster, aspectRatio: '2:3' }
    case 'Round':
      return { image: images?.square, scale: 0.6, aspectRatio: '1:1' }
    case 'Square':
      return { image: images?.square, scale, aspectRatio: '1:1' }
    case 'Top10': {
      const type = data?._contentType ?? ''
      const role = (hasContentAdapter(type) && getContentAdapter(type).uiConfig.top10ImageVariant) || 'widescreen'
      return { image: images?.[role], scale, aspectRatio: ASPECT_RATIOS[role] }
    }
    default:
      return {}
  }
}

function wideImage(data: MediaAsset | null | undefined, sizing: ImageSizing, screen: string): string | undefined {
  if (!data) return undefined
  const { images, program, streams, _contentType } = data
  const stream = streams?.urls?.standard_url
  const preview = () =>
    data.interactivetv?.preview_enabled
      ? getLiveImage(stream, program?.s, sizing.imageWidth, sizing.imageHeight, _contentType)
      : undefined

  if (_contentType === 'Shorts') return images?.background
  const programImage = /^https?:\/\//.test(program?.m ?? '') ? program?.m : undefined
  if (_contentType === 'Channels' && programImage) return programImage
  if (_contentType === 'Channels' || _contentType === 'Cams') return preview() || images?.square
  if (_contentType === 'Recordings' || (screen === ScreenNames.Recordings && program))
    return programImage ?? (program?.s ? getTimedImage(stream, program.s) : undefined)
  if (images?.widescreen === MISSING_IMAGE) return images.square
  return images?.widescreen || images?.background
}
