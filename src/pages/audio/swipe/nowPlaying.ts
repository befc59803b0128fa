// The texts and the image that represent the playing unit, or one that could play next.

import { unitId, unitTypeOf } from '../../../services/audio/typeConfig'
import type { AudioContentState, AudioPlayerType, AudioUnit } from '../../../services/audio/types'
import { aspectFor, audioSlotShape, resolveAudioImage } from '../../../services/content/catalogue/audioImages'

export type ImageShape = ReturnType<typeof audioSlotShape>

export type NowPlayingSlot = {
  /** Id of the collection or the station. */
  _id: string
  trackId: string
  title: string
  /** May be empty. */
  subtitle: string
  image: string
  imageShape: ImageShape
  aspect: number
}

export type NowPlayingImageOptions = {
  context: 'mini-thumb' | 'player-cover'
  width: number
  preserveAspect?: boolean
  blur?: boolean
}

export const THUMBNAIL_OPTIONS: NowPlayingImageOptions = { context: 'mini-thumb', width: 200 }

export const slotKey = (slot: NowPlayingSlot | null | undefined) => slot && `${slot._id}|${slot.trackId}`

export const unitName = (unit: AudioUnit | null | undefined): string => unit?.name ?? unit?.title ?? ''

export function deriveNowPlaying(
  type: AudioPlayerType | undefined,
  state: AudioContentState | null | undefined,
  options = THUMBNAIL_OPTIONS,
): NowPlayingSlot | null {
  if (!type || !state?.item) return null
  const { item, subItem, program } = state
  const unitType = unitTypeOf(type, state)
  const isStation = unitType === 'Radio'
  const aspect = aspectFor(audioSlotShape(unitType, options.context))
  const image = resolveAudioImage({
    ...options,
    type: unitType,
    collection: item,
    item: isStation ? undefined : (subItem as Parameters<typeof resolveAudioImage>[0]['item']),
    // Without a height, the large cover of a player keeps its own aspect ratio.
    height: options.context === 'player-cover' ? undefined : Math.round(options.width / aspect),
  })
  return {
    _id: item._id,
    trackId: isStation ? item._id : (unitId(subItem) ?? ''),
    title: item.name ?? '',
    subtitle: isStation ? (program?.n ?? '') : unitName(subItem),
    image: image.uri,
    imageShape: image.nativeShape ?? image.shape,
    aspect,
  }
}
