// Styles of the elements on pages with content, from the theme and from an element's own overrides.
import { isTV, isWeb } from '../../base/app/device/platform'
import { CONTENT_TYPE_CONFIG } from '../../base/app/items/contentTypes'
import { s } from '../../base/app/layout/sizes'
import { useCurrentScreenName } from '../../base/app/routes/currentScreen'
import { ScreenNames } from '../../base/app/routes/screenNames'
import { appStore, useAppStore } from '../../base/app/stores/appStore'
import type { ThemeDescriptor } from '../../base/schemas/descriptor'
import { findStyling } from '../../base/schemas/descriptor/elements'
import type { RailDescriptor } from '../../base/schemas/descriptor/rail'
import { type ThemeFocusStyle, useFocusStyles } from './focusStyles'
import { type BoxStyle, getGlobalStyles } from './globalStyles'
import { parseMeasures } from './measures'
import { memoized } from './memoized'
import { legibleColorOverImages } from './pageColors'

type Overrides = NonNullable<RailDescriptor['override']>

const theme = () => appStore.getState().application.theme

/** The style of the icons on images, such as play and favourite. */
export type IconStyle = {
  background: string
  iconColor: string
  showPlay: boolean
  showFavorite: boolean
  showLive: boolean
}

const iconStyle = memoized((stored: ThemeDescriptor['icons'], overrides: Overrides['icons']): IconStyle => {
  const icons = parseMeasures(stored ?? {})
  const override = parseMeasures(overrides ?? {})
  const color = icons.background ?? '#ffffff'
  return {
    background: legibleColorOverImages(override.color || override.icon_color || color),
    iconColor: legibleColorOverImages(override.icon_color || override.color || color),
    showPlay: override.show_play ?? icons.show_play ?? false,
    showFavorite: override.show_favorite ?? icons.show_favorite ?? false,
    showLive: override.show_live ?? icons.show_live ?? false,
  }
})

export const getIconStyles = (overrides?: Overrides['icons']): IconStyle => iconStyle(theme()?.icons, overrides)

export function useIconStyles({ overrides }: { overrides?: Overrides['icons'] } = {}): IconStyle {
  return iconStyle(
    useAppStore(state => state.application.theme?.icons),
    overrides,
  )
}

export type ProgressStyle = { base: string; progress: string; showProgress: boolean }

const progressStyle = memoized(
  (stored: ThemeDescriptor['progresses'], overrides: Overrides['progress']): ProgressStyle => {
    const progresses = parseMeasures(stored ?? {})
    const override = parseMeasures(overrides ?? {})
    return {
      base: override.base_color || progresses.base || '#333333',
      progress: override.progress_color || progresses.progress || '#ffffff',
      showProgress: override.show_progress ?? progresses.show_progress ?? true,
    }
  },
)

export const getProgressStyles = (overrides?: Overrides['progress']) => progressStyle(theme()?.progresses, overrides)

/** On the routes of most players, the player's own progress colours can override those of the theme. */
export function useProgressStyles({ overrides }: { overrides?: Overrides['progress'] } = {}): ProgressStyle {
  const route = useCurrentScreenName()
  return getProgressStyles(overrides ?? playerProgress(route))
}

// The descriptor's screens that set the progress colours of the players, by route.
const PROGRESS_SCREENS = new Map<string, string | undefined>([
  ...Object.values(CONTENT_TYPE_CONFIG).map(({ playerRoute, playerScreen }) => [playerRoute, playerScreen] as const),
  [ScreenNames.CatchupTV_Player, CONTENT_TYPE_CONFIG.Channels.playerScreen],
  [ScreenNames.Recording_Player, 'Recording Player'],
  [ScreenNames.Vertical_Player, undefined],
  [ScreenNames.Playlists_Player, undefined],
])

function playerProgress(route: string): Overrides['progress'] {
  const type = PROGRESS_SCREENS.get(route)
  const screen = type && appStore.getState().application.screens?.find(candidate => candidate.type === type)
  return screen ? findStyling(screen.content, 'player_video', 'player_audio')?.override?.progress : undefined
}

/** `margin` is scaled to the layout, `radius` isn't. */
export type ImageStyle = { background: string; margin: number; radius: number }

const imageStyle = memoized((stored: ThemeDescriptor['images'], overrides: Overrides['image']): ImageStyle => {
  const images = parseMeasures(stored ?? {})
  const override = parseMeasures(overrides ?? {})
  return {
    background: override.background || images.background || 'transparent',
    margin: s(override.margin ?? images.margin ?? 0),
    radius: override.radius ?? images.radius ?? 0,
  }
})

export const getImageStyles = (overrides?: Overrides['image']): ImageStyle => imageStyle(theme()?.images, overrides)

export type RailStyles = {
  focusStyles: ThemeFocusStyle
  imageStyles: ImageStyle
  pressableStyles: BoxStyle
  imageBorderRadius: number
  /** Corner radius of the tile's background inside its border. */
  backdropBorderRadius: number
}

export type ButtonKey = 'button' | 'button_2nd' | 'button_3rd' | 'button_4th' | 'button_5th'

type RailStylesRequest = {
  styling: Pick<RailDescriptor, 'components' | 'override'>
  elementType: string
  /** Which of the element's buttons defines the style of its tiles. */
  buttonKey?: ButtonKey
  borderRadiusOverride?: number
}

export function useRailStyles(request: RailStylesRequest): RailStyles {
  const { styling, elementType, buttonKey = 'button', borderRadiusOverride } = request
  return railStyles(
    useFocusStyles({ elementType, overrides: styling.override?.focus }),
    getImageStyles(styling.override?.image),
    getGlobalStyles().getPressable(styling.components?.[buttonKey]?._id),
    borderRadiusOverride,
  )
}

const railStyles = memoized(
  (
    focusStyles: ThemeFocusStyle,
    imageStyles: ImageStyle,
    box: BoxStyle,
    borderRadiusOverride: number | undefined,
  ): RailStyles => {
    const borderRadius = borderRadiusOverride ?? box.borderRadius
    const focusWidth = (isTV() || isWeb()) && focusStyles.focus.borderWidth
    const borderWidth = focusWidth || box.borderWidth
    const radiusInside = (gap: number) => adjustBorderRadiusBySize({ borderRadius, gap })
    return {
      focusStyles,
      imageStyles,
      pressableStyles: { ...box, borderRadius, borderWidth },
      imageBorderRadius: radiusInside(imageStyles.margin + borderWidth),
      backdropBorderRadius: radiusInside(borderWidth),
    }
  },
)

/** The radius of an inner corner at the distance `gap` from the outer one. */
export const adjustBorderRadiusBySize = ({ borderRadius, gap }: { borderRadius: number; gap: number }) =>
  Math.max(0, borderRadius - gap)
