// The size and the buttons of the mini player's bar.
import { isPWA, isTablet, isWebBased } from '../../../base/app/device/platform'
import { getFontSize } from '../../../base/app/layout/fontSize'
import { s } from '../../../base/app/layout/sizes'
import type { AudioPlayerType } from '../../../services/audio/types'

export type AudioControlButton =
  'PlayPause' | 'FullScreen' | 'Close' | 'Cast' | 'Favorite' | 'Next' | 'Previous' | 'Repeat' | 'Shuffle' | 'Volume'

const isWebBar = () => isWebBased() && !isPWA()

export const isNarrowBar = () => !isTablet() && !isWebBar()

const SIZES = {
  web: { height: 55, image: 40, padding: 8, blurRadius: 50, buttonPadding: 10, icon: 'text-lg' },
  tablet: { height: 72, image: 56, padding: 8, blurRadius: 30, buttonPadding: 8, icon: 'text-xl' },
  phone: { height: 60, image: 40, padding: 5, blurRadius: 30, buttonPadding: 10, icon: 'text-2xl' },
}

export function barSizes() {
  const sizes = SIZES[isWebBar() ? 'web' : isTablet() ? 'tablet' : 'phone']
  return {
    containerHeight: s(sizes.height),
    imageDimension: s(sizes.image),
    containerPadding: s(sizes.padding),
    blurRadius: sizes.blurRadius,
    button: { buttonRadius: 99999, buttonPadding: s(sizes.buttonPadding), iconSize: getFontSize(sizes.icon) },
  }
}

type BarConditions = {
  type: AudioPlayerType
  layout: 'phone' | 'portrait tablet' | 'wide'
  allowsFavorites: boolean
  hasCasting: boolean
  hasVolume: boolean
}

export function barButtons({
  type,
  layout,
  allowsFavorites,
  hasCasting,
  hasVolume,
}: BarConditions): Record<'middle' | 'right', AudioControlButton[]> {
  if (layout === 'phone') return { middle: [], right: ['Close', 'PlayPause'] }
  const playbackButtons: AudioControlButton[] = ['Previous', 'PlayPause', 'Next']
  const favorite: AudioControlButton[] = allowsFavorites ? ['Favorite'] : []
  if (layout === 'portrait tablet') return { middle: playbackButtons, right: ['Close', ...favorite, 'FullScreen'] }
  const cast: AudioControlButton[] = hasCasting ? ['Cast'] : []
  const volume: AudioControlButton[] = hasVolume ? ['Volume'] : []
  return {
    middle: type === 'Albums' || type === 'Playlist' ? ['Shuffle', ...playbackButtons, 'Repeat'] : playbackButtons,
    right: ['Close', ...favorite, ...cast, ...volume, 'FullScreen'],
  }
}
