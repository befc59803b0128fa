// The size and the buttons of the mini player's bar.
import { isPWA, isTablet, isWebBased } from '../../../base/app/device/platform'
import { getFontSize } from '../../../base/app/layout/fontSize'
import { s } from '../../../base/app/layout/sizes'
import type { AudioPlayerType } from '../../../services/audio/types'
import { volumeSliderWidth } from '../controls/VolumeButton'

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
    buttonGap: s(isNarrowBar() ? 4 : 6),
    timeWidth: s(36),
    /** For about 15 letters, with the padding beside them. */
    minTextWidth: s(115),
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

type BarButtons = Record<'middle' | 'right', AudioControlButton[]>

function barButtons({ type, layout, allowsFavorites, hasCasting, hasVolume }: BarConditions): BarButtons {
  if (layout === 'phone') return { middle: [], right: ['Close', 'PlayPause'] }
  const playbackButtons: AudioControlButton[] = ['Previous', 'PlayPause', 'Next']
  const favorite: AudioControlButton[] = allowsFavorites ? ['Favorite'] : []
  if (layout === 'portrait tablet') return { middle: playbackButtons, right: ['Close', ...favorite, 'FullScreen'] }
  const cast: AudioControlButton[] = hasCasting ? ['Cast'] : []
  const volume: AudioControlButton[] = hasVolume ? ['Volume'] : []
  return {
    middle: type === 'Albums' || type === 'Playlist' ? ['Shuffle', ...playbackButtons, 'Repeat'] : playbackButtons,
    // The slider of the volume button opens to the left, where it needs free space.
    right: [...volume, 'Close', ...favorite, ...cast, 'FullScreen'],
  }
}

/**
 * What a narrow bar leaves out, beginning with the first. The full player, which the bar opens, has all but the volume,
 * for which the device has controls of its own.
 */
const OPTIONAL_PARTS = ['Cast', 'Repeat', 'Shuffle', 'Times', 'Favorite', 'Previous', 'Volume'] as const

/**
 * Chooses what fits into a bar of this width beside the cover and a legible title. `hasTimes`: whether that includes
 * the position and the duration.
 */
export function barParts(conditions: BarConditions, barWidth: number, coverWidth: number) {
  const { containerPadding, minTextWidth, buttonGap, timeWidth, button } = barSizes()
  const { middle, right } = barButtons(conditions)
  const buttonWidth = button.iconSize + 2 * button.buttonPadding + buttonGap
  const widths = new Map<AudioControlButton | 'Times', number>([...middle, ...right].map(name => [name, buttonWidth]))
  if (widths.has('Volume')) widths.set('Volume', buttonWidth + volumeSliderWidth())
  if (middle.length > 0 && conditions.type !== 'Radio') widths.set('Times', 2 * (timeWidth + buttonGap))

  let missing = coverWidth + minTextWidth + 4 * containerPadding - 2 * buttonGap - barWidth
  for (const width of widths.values()) missing += width
  for (const part of OPTIONAL_PARTS) {
    if (missing <= 0) break
    missing -= widths.get(part) ?? 0
    widths.delete(part)
  }
  const isShown = (name: AudioControlButton) => widths.has(name)
  return {
    middle: middle.filter(isShown),
    right: right.filter(isShown),
    hasTimes: widths.has('Times'),
    /** The width that the cover and the title keep. */
    titleWidth: coverWidth + minTextWidth - Math.max(0, missing),
  }
}
