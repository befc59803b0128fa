import { getClientColors } from '../app/operator/clientColors'
import { BLACK_PAGE_COLOR } from '../styles/pageColors'

/** The background of the band that shows the focused item of a linked rail. */
export function getLinkBandColor(): string {
  const { inlineHero, hero } = getClientColors()
  return inlineHero ?? hero ?? BLACK_PAGE_COLOR
}
