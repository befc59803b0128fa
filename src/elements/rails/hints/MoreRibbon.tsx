import { useTranslation } from '../../../base/app/texts/useTranslation'
import { rectangleHistory } from '../../../kit/components/icons/glyphs'
import { OnScreenRibbon } from './OnScreenRibbon'

/** The hint "Press OK to see more", shown while the focus is in an unlinked rail on a page with linked ones. */
export function MoreRibbon() {
  const translate = useTranslation()
  return <OnScreenRibbon icon={rectangleHistory} text={translate('show_more_hint')} numberOfLines={2} />
}
