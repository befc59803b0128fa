// Colours for texts, icons and backgrounds, where the descriptor has none or one that would be illegible.
import { useMemo } from 'react'
import { appStore } from '../../base/app/stores/appStore'
import type { StyleRecord } from '../focus/style'
import { type BackgroundSpec, useAppBackground, useThemeBackgroundColor } from './branding'
import { isMostlyOpaque } from './colors'
import { isPale, legibleColorOn } from './contrast'

/** The colour of texts and icons that have none in the descriptor. It suits the background given to `pageColors`. */
export const ON_PAGE_COLOR = 'var(--on-page, #ffffff)'

/** Black on a dark background. On a light one, it is the colour given to `pageColors`. */
export const PAGE_BACKGROUND_COLOR = 'var(--black-page, #000000)'

/** The colour of secondary texts, which have this grey on a dark page. */
export const mutedOnPageColor = (grey: string) => `var(--quiet-on-page, ${grey})`

const WHITE = '#ffffff'

/**
 * The text colour and the CSS variables of a page that has this background. A mostly transparent background sets none.
 */
export function pageColors(background: string | undefined): StyleRecord {
  if (!isMostlyOpaque(background)) return {}
  const text = legibleColorOn(background, WHITE)
  const isDark = text === WHITE
  return {
    // Texts without a colour of their own inherit this one.
    color: text,
    '--on-page': text,
    '--quiet-on-page': isDark ? 'initial' : '#5c5c5c',
    '--black-page': isDark ? '#000000' : background,
    '--on-dark-page': isDark ? text : 'initial',
    '--on-light-page': isDark ? 'initial' : text,
    // Inside a focused element, texts have its focus colour.
    '--content-color': `var(--focused-on-${isDark ? 'dark' : 'light'})`,
  } as StyleRecord
}

/**
 * The colour itself, or a CSS variable that replaces it with the colour of the page's own texts on dark or on light
 * pages, where it may be illegible.
 */
export function legibleColorOnPage(color: string): string {
  const page = themeBackground()
  const [dark, light] = isPale(page) ? ['#000000', page] : [page, WHITE]
  if (legibleColorOn(dark, color, 'chosen') !== color) return `var(--on-dark-page, ${color})`
  return legibleColorOn(light, color, 'chosen') === color ? color : `var(--on-light-page, ${color})`
}

/** The colours on images and videos: those of a black page. */
export const OVER_IMAGE_COLORS = pageColors('#000000')

function themeBackground(): string {
  const { background_color1, background_color2 } = appStore.getState().application.theme?.app ?? {}
  return background_color1 || background_color2 || '#000000'
}

export const isLightTheme = (): boolean => isPale(themeBackground())

/** A descriptor's colour for icons and texts on images. In a light theme, it is made legible there. */
export const legibleColorOverImages = (color = WHITE, text?: 'small'): string =>
  isLightTheme() ? legibleColorOn('#000000', color, text) : color

/** The colours for a page with this background. An image is taken to be as light as the theme's background colour. */
export function usePageColors(background: BackgroundSpec): StyleRecord {
  const themeColor = useThemeBackgroundColor()
  const color = background.kind === 'gradient' ? background.color1 : themeColor
  return useMemo(() => pageColors(color || '#000000'), [color])
}

/** The value of `PAGE_BACKGROUND_COLOR` on the application's background. */
export const usePageBackgroundColor = (): string =>
  (usePageColors(useAppBackground()) as Record<string, string | undefined>)['--black-page'] ?? '#000000'
