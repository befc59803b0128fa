import { getClientColors } from '../app/operator/clientColors'
import { PAGE_BACKGROUND_COLOR } from '../styles/pageColors'

/** The background of the band that shows the focused item of a linked rail. */
export function getLinkBandColor(): string {
  const { inlineHero, hero } = getClientColors()
  return inlineHero ?? hero ?? PAGE_BACKGROUND_COLOR
}
