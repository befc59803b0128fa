import { getClientColors } from '../../base/app/operator/clientColors'
import { PAGE_BACKGROUND_COLOR } from '../../kit/styles/pageColors'

export function getLinkPreviewColor(): string {
  const { inlineHero, hero } = getClientColors()
  return inlineHero ?? hero ?? PAGE_BACKGROUND_COLOR
}
