// How large the bar is on each kind of device, and which buttons it has there.
import { isPWA, isTablet, isWebBased } from '../../app/device/platform'
import { getFontSize } from '../../app/layout/fontSize'
import { s } from '../../app/layout/sizes'
import type { AudioPlayerType } from '../service/audioTypes'

export type AudioControlButton =
  'PlayPause' | 'FullScreen' | 'Close' | 'Cast' | 'Favorite' | 'Next' | 'Previous' | 'Repeat' | 'Shuffle' | 'Volume'

/**
 * An installed web app does not count as web here: its bar is that of a tablet or a phone.
 */
const isWebBar = () => isWebBased() && !isPWA()

/** A phone has room for two buttons only. */
export const isNarrowBar = () => !isTablet() && !isWebBar()

/**
 * Lengths before scaling; `barSizes` passes them through `s`, but hands on `blurRadius` as it is.
 */
const SIZES = {
  web: { height: 55, image: 40, padding: 8, blurRadius: 50, buttonPadding: 10, icon: 'text-lg' },
  tablet: { height: 72, image: 56, padding: 8, blurRadius: 30, buttonPadding: 8, icon: 'text-xl' },
  phone: { height: 60, image: 40, padding: 5, blurRadius: 30, buttonPadding: 10, icon: 'text-2xl' },
}

export function barSizes() {
  // The web is asked first, so a web page gets a height of 55 even where `isTablet` is true, not
  // 72.
  const sizes = SIZES[isWebBar() ? 'web' : isTablet() ? 'tablet' : 'phone']
  return {
    containerHeight: s(sizes.height),
    imageDimension: s(sizes.image),
    containerPadding: s(sizes.padding),
    blurRadius: sizes.blurRadius,
    button: { buttonRadius: 99999, buttonPadding: s(sizes.buttonPadding), iconSize: getFontSize(sizes.icon) },
  }
}

type Occasion = {
  type: AudioPlayerType
  room: 'phone' | 'upright tablet' | 'wide'
  allowsFavorites: boolean
  hasCasting: boolean
  hasVolume: boolean
}

/**
 * Goes from the smallest room to the largest and returns as soon as one fits. An upright tablet
 * therefore leaves out casting and volume, whatever the flags say. In a wide room, an album with
 * favourites and volume but no casting gets Shuffle, Previous, PlayPause, Next, Repeat in the
 * middle and Close, Favorite, Volume, FullScreen on the right.
 */
export function barButtons({
  type,
  room,
  allowsFavorites,
  hasCasting,
  hasVolume,
}: Occasion): Record<'middle' | 'right', AudioControlButton[]> {
  if (room === 'phone') return { middle: [], right: ['Close', 'PlayPause'] }
  const steps: AudioControlButton[] = ['Previous', 'PlayPause', 'Next']
  const favorite: AudioControlButton[] = allowsFavorites ? ['Favorite'] : []
  if (room === 'upright tablet') return { middle: steps, right: ['Close', ...favorite, 'FullScreen'] }
  const cast: AudioControlButton[] = hasCasting ? ['Cast'] : []
  const volume: AudioControlButton[] = hasVolume ? ['Volume'] : []
  return {
    middle: type === 'Albums' || type === 'Playlist' ? ['Shuffle', ...steps, 'Repeat'] : steps,
    right: ['Close', ...favorite, ...cast, ...volume, 'FullScreen'],
  }
}
