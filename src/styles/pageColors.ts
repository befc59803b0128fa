// Colours that no theme names. A page is made for white on dark; on an operator's light ground both turn round.
import { useMemo } from 'react'
import { appStore } from '../app/stores/appStore'
import type { StyleRecord } from '../focus/style'
import { type BackgroundSpec, useAppBackground, useThemeBackgroundColor } from './branding'
import { parseColor } from './colors'
import { isPale, legibleOn } from './contrast'

/** For texts and icons that stand right on the page and have no colour in the descriptor. */
export const ON_PAGE_COLOR = 'var(--on-page, #ffffff)'

/** For a page that lies on black, as its texts may have a colour from the descriptor. */
export const BLACK_PAGE_COLOR = 'var(--black-page, #000000)'

/** For lesser texts, which are this grey on a dark page. */
export const mutedOnPageColor = (grey: string) => `var(--quiet-on-page, ${grey})`

const WHITE = '#ffffff'

/** What these stand for on a ground of this colour. Where it lets more through than it covers, those beneath it hold. */
export function pageColors(ground: string | undefined): StyleRecord {
  if (!ground || ground === 'transparent' || (parseColor(ground)?.alpha ?? 1) < 0.5) return {}
  const text = legibleOn(ground, WHITE)
  const isDark = text === WHITE
  return {
    // A text without any colour has that of what it stands in.
    color: text,
    '--on-page': text,
    '--quiet-on-page': isDark ? 'initial' : '#5c5c5c',
    '--black-page': isDark ? '#000000' : ground,
  } as StyleRecord
}

/** Over pictures and video, which are shaded for their texts. */
export const OVER_PICTURE_COLORS = pageColors('#000000')

export function isLightTheme(): boolean {
  const { background_color1, background_color2 } = appStore.getState().application.theme?.app ?? {}
  return isPale(background_color1 || background_color2 || '')
}

/** A colour of the descriptor's in such a place. In a light theme it may be meant for the light page around it. */
export const legibleOverPictures = (color = WHITE, text?: 'small'): string =>
  isLightTheme() ? legibleOn('#000000', color, text) : color

/** A picture is taken to be as light as the colour that the theme gives in its place. */
export function usePageColors(background: BackgroundSpec): StyleRecord {
  const ofTheme = useThemeBackgroundColor()
  const ground = background.kind === 'gradient' ? background.color1 : ofTheme
  return useMemo(() => pageColors(ground || '#000000'), [ground])
}

/** The colour of `BLACK_PAGE_COLOR` itself, to mix others from. */
export const useBlackPageColor = (): string =>
  (usePageColors(useAppBackground()) as Record<string, string | undefined>)['--black-page'] ?? '#000000'
