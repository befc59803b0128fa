// Over a light gradient, the logo of a title gets a background in the colour of the player's gradient.
import { s } from '../../base/app/layout/sizes'
import { type ClientColors, getClientColors } from '../../base/app/operator/clientColors'
import type { StyleRecord } from '../focus/style'
import { isPale } from './contrast'
import { isLightTheme } from './pageColors'

/** Undefined if the images of this area fade into a dark colour. */
export function logoBackgroundStyle(area: keyof ClientColors): StyleRecord | undefined {
  const { [area]: areaColor, player } = getClientColors()
  if (!(areaColor ? isPale(areaColor) : isLightTheme())) return undefined
  return {
    paddingVertical: s(8),
    paddingHorizontal: s(12),
    borderRadius: s(6),
    backgroundColor: player || '#000000',
  }
}
