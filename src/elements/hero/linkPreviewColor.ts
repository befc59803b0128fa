import { getClientColors } from '../../base/app/operator/clientColors'
import { PAGE_BACKGROUND_COLOR } from '../../kit/styles/pageColors'

/** The background of the link preview, which shows the focused item of a rail linked to the hero. */
export function getLinkPreviewColor(): string {
  const { inlineHero, hero } = getClientColors()
  return inlineHero ?? hero ?? PAGE_BACKGROUND_COLOR
}
