// Titles' logos are made for dark pictures. On an operator's light ground each stands on that of the players' buttons.
import { s } from '../app/layout/sizes'
import { type ClientColors, getClientColors } from '../app/operator/clientColors'
import type { StyleRecord } from '../focus/style'
import { isPale } from './contrast'
import { isLightTheme } from './pageColors'

/** For a logo that lies on a picture which runs out into this colour of the theme. The logo keeps its size. */
export function logoBackgroundStyle(area: keyof ClientColors): StyleRecord | undefined {
  const { [area]: ground, player } = getClientColors()
  if (!(ground ? isPale(ground) : isLightTheme())) return undefined
  return {
    paddingVertical: s(8),
    paddingHorizontal: s(12),
    borderRadius: s(6),
    backgroundColor: player || '#000000',
  }
}
