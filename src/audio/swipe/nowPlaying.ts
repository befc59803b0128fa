// What plays, or could play next, as the mini players and one slot of a swipe show it.
import { aspectFor, audioSlotShape, resolveAudioImage } from '../../content/catalogue/audioImages'
import type { AudioContentState, AudioPlayerType, AudioUnit } from '../service/audioTypes'
import { effectiveType, unitId } from '../service/kinds'

export type ImageShape = ReturnType<typeof audioSlotShape>

export type NowPlayingSlot = {
  /** Of the album, podcast, station, feed, book or playlist. */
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

export const THUMBNAIL: NowPlayingImageOptions = { context: 'mini-thumb', width: 200 }

export const slotKey = (slot: NowPlayingSlot | null | undefined) => slot && `${slot._id}|${slot.trackId}`

export const unitName = (unit: AudioUnit | null | undefined): string => unit?.name ?? unit?.title ?? ''

/** The collection is the title, and the unit stands below it. */
export function deriveNowPlaying(
  type: AudioPlayerType | undefined,
  state: AudioContentState | null | undefined,
  options = THUMBNAIL,
): NowPlayingSlot | null {
  if (!type || !state?.item) return null
  const { item, subItem, program } = state
  const kind = effectiveType(type, state)
  const isStation = kind === 'Radio'
  const aspect = aspectFor(audioSlotShape(kind, options.context))
  const picture = resolveAudioImage({
    ...options,
    type: kind,
    collection: item,
    item: isStation ? undefined : (subItem as Parameters<typeof resolveAudioImage>[0]['item']),
    // A large cover comes in the shape that it has.
    height: options.context === 'player-cover' ? undefined : Math.round(options.width / aspect),
  })
  return {
    _id: item._id,
    trackId: isStation ? item._id : (unitId(subItem) ?? ''),
    title: item.name ?? '',
    subtitle: isStation ? (program?.n ?? '') : unitName(subItem),
    image: picture.uri,
    imageShape: picture.nativeShape ?? picture.shape,
    aspect,
  }
}
