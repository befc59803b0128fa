// Which of an item's pictures a tile shows, and where it comes from.
import { useMemo } from 'react'
import { getLiveImage, getTimedImage } from '../app/items/channelStills'
import { getContentAdapter, hasContentAdapter } from '../app/items/contentAdapters'
import type { RailTypeInternal } from '../app/items/railTypes'
import { getCorrectStoragePrefix } from '../app/items/storagePrefix'
import { useCurrentScreenName } from '../app/routes/currentScreen'
import { ScreenNames } from '../app/routes/screenNames'
import { NO_PICTURE } from '../schemas/normalizeContentItem'

type ImageSizing = { imageWidth: number; imageHeight: number }

type Pictures = { [Role in (typeof FALLBACK_ORDER)[number]]?: string }

/** What is read of an item. A channel may have its current programme with it. */
export type MediaAsset = {
  _contentType?: string
  /** An entry of a list of providers: its picture is the provider's logo. */
  _provider?: unknown
  images?: Pictures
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
  /** Empty when the item has no picture at all. */
  imageUrl: string
  /** Another picture stands in for the missing one. */
  isFallback: boolean
  displayWidth: number
  displayHeight: number
}

const FALLBACK_ORDER = ['widescreen', 'background', 'square', 'poster', 'tile', 'logo'] as const

export const isMissingPicture = (picture: string | undefined) => !picture || picture === NO_PICTURE

export function useMediaAssetImage({ data, sizing, tileType, blur }: MediaAssetImageRequest) {
  const screen = useCurrentScreenName()
  const { imageWidth, imageHeight } = sizing
  const image = useMemo(
    () => mediaAssetImage({ data, sizing: { imageWidth, imageHeight }, tileType, blur }, screen),
    [data, imageWidth, imageHeight, tileType, blur, screen],
  )
  const pictures = useMemo(() => {
    const address = (picture: string | undefined, size: ImageSizing, aspectRatio?: string) =>
      picture && !isMissingPicture(picture) ? pictureAddress(data, picture, size, aspectRatio) : ''
    return {
      getPosterUrl: (size: ImageSizing) => address(data?.images?.poster, size, '2:3'),
      getBackdropUrl: (size: ImageSizing) => address(data?.images?.background, size, '16:9'),
      getImageByUrl: (picture: string, size: ImageSizing) => address(picture, size),
    }
  }, [data])
  return useMemo(() => ({ ...image, ...pictures }), [image, pictures])
}

const pictureAddress = (
  data: MediaAsset | null | undefined,
  imageUrl: string,
  { imageWidth: width, imageHeight: height }: ImageSizing,
  aspectRatio?: string,
  blur?: boolean | number,
) => getCorrectStoragePrefix({ imageUrl, width, height, contentType: data?._contentType, aspectRatio, blur })

export function mediaAssetImage(request: MediaAssetImageRequest, screen: string): MediaAssetImage {
  const { data, blur } = request
  const { picture = '', scale = 1, aspectRatio } = choice(request, screen)
  const { imageWidth, imageHeight } = request.sizing
  const displayWidth = imageWidth * scale
  // Round pictures are as high as they are wide.
  const displayHeight = request.tileType === 'Round' ? displayWidth : imageHeight * scale
  const shown = (imageUrl: string, isFallback = false) => ({ imageUrl, isFallback, displayWidth, displayHeight })
  const size = { imageWidth: displayWidth, imageHeight: displayHeight }

  if (data?._provider) return shown(picture)
  if (!isMissingPicture(picture)) return shown(pictureAddress(data, picture, size, aspectRatio, blur))
  const other = FALLBACK_ORDER.map(role => data?.images?.[role]).find(candidate => !isMissingPicture(candidate))
  return other ? shown(pictureAddress(data, other, size, aspectRatio, true), true) : shown('')
}

type Choice = { picture?: string; scale?: number; aspectRatio?: string }

const ASPECT_RATIOS = { widescreen: '16:9', square: '1:1', poster: '2:3' }

function choice({ data, sizing, tileType }: MediaAssetImageRequest, screen: string): Choice {
  const images = data?.images
  // Logos of channels need room around them.
  const isLogo = [screen, data?._contentType].some(name => name === 'Channels' || name === 'Cams')
  const scale = isLogo ? 0.8 : 1
  switch (tileType) {
    case 'Widescreen':
    case 'Player':
      return { picture: widePicture(data, sizing, screen), aspectRatio: '16:9' }
    case 'Banner':
    case 'Filter':
      return { picture: widePicture(data, sizing, screen) }
    case 'Long':
      return { picture: images?.square || images?.widescreen || images?.background }
    case 'Rectangle':
      return { picture: images?.poster, aspectRatio: '2:3' }
    case 'Round':
      return { picture: images?.square, scale: 0.6, aspectRatio: '1:1' }
    case 'Square':
      return { picture: images?.square, scale, aspectRatio: '1:1' }
    case 'Top10': {
      const type = data?._contentType ?? ''
      const role = (hasContentAdapter(type) && getContentAdapter(type).uiConfig.top10ImageVariant) || 'widescreen'
      return { picture: images?.[role], scale, aspectRatio: ASPECT_RATIOS[role] }
    }
    default:
      return {}
  }
}

function widePicture(data: MediaAsset | null | undefined, sizing: ImageSizing, screen: string): string | undefined {
  if (!data) return undefined
  const { images, program, streams, _contentType } = data
  const stream = streams?.urls?.standard_url
  const preview = () =>
    data.interactivetv?.preview_enabled
      ? getLiveImage(stream, program?.s, sizing.imageWidth, sizing.imageHeight, _contentType)
      : undefined

  if (_contentType === 'Shorts') return images?.background
  const ofProgram = /^https?:\/\//.test(program?.m ?? '') ? program?.m : undefined
  if (_contentType === 'Channels' && ofProgram) return ofProgram
  if (_contentType === 'Channels' || _contentType === 'Cams') return preview() || images?.square
  if (_contentType === 'Recordings' || (screen === ScreenNames.Recordings && program))
    return ofProgram ?? (program?.s ? getTimedImage(stream, program.s) : undefined)
  if (images?.widescreen === NO_PICTURE) return images.square
  return images?.widescreen || images?.background
}
