// Colours that no theme names. A page is made for white on dark; on an operator's light ground both turn round.
import { useMemo } from 'react'
import { useAppStore } from '../app/stores/appStore'
import type { StyleRecord } from '../focus/style'
import type { BackgroundSpec } from './branding'
import { parseColor } from './colors'
import { legibleOn } from './contrast'

/** For texts and icons that stand right on the page and have no colour in the descriptor. */
export const ON_PAGE = 'var(--on-page, #ffffff)'

/** For a page that lies on black, as its texts may have a colour from the descriptor. */
export const BLACK_PAGE = 'var(--black-page, #000000)'

const WHITE = '#ffffff'

/** What both stand for on a ground of this colour. Where it lets more through than it covers, those beneath it hold. */
export function pageColors(ground = ''): StyleRecord {
  if ((parseColor(ground)?.alpha ?? 1) < 0.5) return {}
  const text = legibleOn(ground, WHITE)
  return { '--on-page': text, '--black-page': text === WHITE ? '#000000' : ground } as StyleRecord
}

/** A picture is taken to be as light as the colour that the theme gives in its place. */
export function usePageColors(background: BackgroundSpec): StyleRecord {
  const ofTheme = useAppStore(state => state.application.theme?.app?.background_color1)
  const ground = background.kind === 'gradient' ? background.color1 : ofTheme
  return useMemo(() => pageColors(ground), [ground])
}
