import { useTranslation } from '../../../base/app/texts/useTranslation'
import { rectangleHistory } from '../../../kit/components/icons/glyphs'
import { OnScreenRibbon } from './OnScreenRibbon'

export function MoreRibbon() {
  const translate = useTranslation()
  return <OnScreenRibbon icon={rectangleHistory} text={translate('show_more_hint')} numberOfLines={2} />
}
