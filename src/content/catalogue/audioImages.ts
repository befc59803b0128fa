// Which picture of a song, an episode or its collection stands in a place of an audio screen, and in which shape.
import type { AdapterUiConfig } from '../../app/items/adapterTypes'
import { findContentAdapter, getContentAdapter, hasContentAdapter } from '../../app/items/contentAdapters'
import { getCorrectStoragePrefix, type ImageUrlRequest } from '../../app/items/storagePrefix'

type AudioImageConfig = NonNullable<AdapterUiConfig['audioImage']>
type Shape = AudioImageConfig['defaultShape']

type AudioImageContext =
  'main-cover' | 'list-tile' | 'mini-thumb' | 'player-cover' | 'player-bg' | 'backdrop' | 'next-episode'

type Pictured = { images?: Record<string, string | undefined> | null; thumbnail?: unknown }

export type AudioImageRequest = {
  type?: string
  context: AudioImageContext
  /** An album, a podcast, a station; and the song or episode of it, where the place shows one. */
  collection?: Pictured | null
  item?: Pictured | null
  width: number
  /** Without one it follows from the picture's shape. */
  height?: number
  /** The strength, if the picture gets blurred. */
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
  const picture = choosePicture(config, request)
  const nativeShape = picture && FIELD_SHAPE[picture.field]
  const ownShape = nativeShape ?? shape
  const isBlurred =
    context === 'list-tile'
      ? Boolean(blur)
      : !preserveAspect && (background || (nativeShape !== undefined && nativeShape !== shape))
  const uri = addressOf(picture?.name, adapter.type, {
    width,
    height: preserveAspect ? 0 : (height ?? Math.round(width / aspectFor(ownShape))),
    aspectRatio: preserveAspect || background ? undefined : SHAPE_ASPECT[height ? shape : ownShape],
    blur: isBlurred ? blur : undefined,
  })
  return { uri, shape: background ? config.defaultShape : shape, nativeShape, blur: isBlurred }
}

type Picture = { field: string; name: string }

function choosePicture(config: AudioImageConfig, { context, collection, item }: AudioImageRequest) {
  const { itemFields, collectionFields } = config
  const own = firstPicture(item, itemFields)
  // Where many items stand together, or the next one is announced, the collection's picture would say nothing.
  const standsAlone = context === 'list-tile' || (context === 'next-episode' && itemFields.length === 0)
  return own ?? (standsAlone ? undefined : firstPicture(collection, collectionFields))
}

export function firstPicture(record: Pictured | null | undefined, fields: string[]): Picture | undefined {
  for (const field of fields) {
    const name = field === 'thumbnail' ? record?.thumbnail : record?.images?.[field]
    if (typeof name === 'string' && name) return { field, name }
  }
  return undefined
}

const addressOf = (name: string | undefined, contentType: string, look: ImageUrlRequest) =>
  name ? getCorrectStoragePrefix({ ...look, imageUrl: name, contentType }) : ''
