import { useTranslation } from '../../app/texts/useTranslation'
import { rectangleHistory } from '../../components/icons/glyphs'
import { OnScreenRibbon } from './OnScreenRibbon'

/** The hint that there is more, on a page with linked rails while the focus is in one that has no band. */
export function MoreRibbon() {
  const translate = useTranslation()
  return <OnScreenRibbon icon={rectangleHistory} text={translate('show_more_hint')} numberOfLines={2} />
}
