// Chooses the image of an audio item, and the image's shape.
import type { AdapterUiConfig } from '../../../base/app/items/adapterTypes'
import { findContentAdapter, getContentAdapter, hasContentAdapter } from '../../../base/app/items/contentAdapters'
import { getCorrectStoragePrefix, type ImageUrlRequest } from '../../../base/app/items/storagePrefix'

type AudioImageConfig = NonNullable<AdapterUiConfig['audioImage']>
type Shape = AudioImageConfig['defaultShape']

type AudioImageContext =
  'main-cover' | 'list-tile' | 'mini-thumb' | 'player-cover' | 'player-bg' | 'backdrop' | 'next-episode'

type WithImages = { images?: Record<string, string | undefined> | null; thumbnail?: unknown }

export type AudioImageRequest = {
  type?: string
  context: AudioImageContext
  /** For example an album. `item` is one of its songs, if the component shows one. */
  collection?: WithImages | null
  item?: WithImages | null
  width: number
  height?: number
  /** A number sets the strength of the blur. */
  blur?: boolean | number
  preserveAspect?: boolean
}

type AudioImage = { uri: string; shape: Shape; nativeShape?: Shape; blur: boolean }

export const FIELD_SHAPE: Record<string, Shape | undefined> = {
  widescreen: 'widescreen',
  background: 'widescreen',
  square: 'square',
  thumbnail: 'square',
  poster: 'poster',
}
const SHAPE_ASPECT = { widescreen: '16:9', square: '1:1', poster: '2:3' }
const RATIO = { widescreen: 16 / 9, square: 1, poster: 2 / 3 }

export const aspectFor = (shape: Shape) => RATIO[shape]

const configOf = (type?: string) => findContentAdapter(type)?.uiConfig.audioImage

export const audioSlotShape = (type: string, context: AudioImageContext): Shape => {
  const config = configOf(type)
  return config ? shapeIn(config, context) : 'square'
}

const shapeIn = ({ shapeByContext, defaultShape }: AudioImageConfig, context: AudioImageContext) =>
  shapeByContext?.[context] ?? defaultShape

export function resolveAudioImage(request: AudioImageRequest): AudioImage {
  const { type = '', context, collection, width, height, blur, preserveAspect = false } = request
  const background = context === 'backdrop' || context === 'player-bg'
  if (!hasContentAdapter(type)) return { uri: '', shape: 'square', blur: background }
  const adapter = getContentAdapter(type)
  const config = adapter.uiConfig.audioImage
  if (!config) {
    const uri = addressOf(collection?.images?.square, adapter.type, {
      width,
      height: height ?? width,
      aspectRatio: background ? undefined : SHAPE_ASPECT.square,
      blur: background ? blur : undefined,
    })
    return { uri, shape: 'square', blur: background }
  }

  const shape = shapeIn(config, context)
  const image = chooseImage(config, request)
  const nativeShape = image && FIELD_SHAPE[image.field]
  const imageShape = nativeShape ?? shape
  const isBlurred =
    context === 'list-tile'
      ? Boolean(blur)
      : !preserveAspect && (background || (nativeShape !== undefined && nativeShape !== shape))
  const uri = addressOf(image?.name, adapter.type, {
    width,
    height: preserveAspect ? 0 : (height ?? Math.round(width / aspectFor(imageShape))),
    aspectRatio: preserveAspect || background ? undefined : SHAPE_ASPECT[height ? shape : imageShape],
    blur: isBlurred ? blur : undefined,
  })
  return { uri, shape: background ? config.defaultShape : shape, nativeShape, blur: isBlurred }
}

type ImageField = { field: string; name: string }

function chooseImage(config: AudioImageConfig, { context, collection, item }: AudioImageRequest) {
  const { itemFields, collectionFields } = config
  const itemImage = findFirstImage(item, itemFields)
  const ignoresCollection = context === 'list-tile' || (context === 'next-episode' && itemFields.length === 0)
  return itemImage ?? (ignoresCollection ? undefined : findFirstImage(collection, collectionFields))
}

export function findFirstImage(record: WithImages | null | undefined, fields: string[]): ImageField | undefined {
  for (const field of fields) {
    const name = field === 'thumbnail' ? record?.thumbnail : record?.images?.[field]
    if (typeof name === 'string' && name) return { field, name }
  }
  return undefined
}

const addressOf = (name: string | undefined, contentType: string, options: ImageUrlRequest) =>
  name ? getCorrectStoragePrefix({ ...options, imageUrl: name, contentType }) : ''
