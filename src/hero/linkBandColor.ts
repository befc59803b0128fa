import { getClientColors } from '../app/operator/clientColors'
import { BLACK_PAGE_COLOR } from '../styles/pageColors'

/** The colour behind the band that shows what a linked rail has in focus. */
export function getLinkBandColor(): string {
  const { inlineHero, hero } = getClientColors()
  return inlineHero ?? hero ?? BLACK_PAGE_COLOR
}
