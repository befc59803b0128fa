import { getClientColors } from '../app/clientColors'

/** The colour behind the band that shows what a linked rail has in focus. */
export function getLinkBandColor(): string {
  const { inlineHero, hero } = getClientColors()
  return inlineHero ?? hero ?? '#000000'
}
