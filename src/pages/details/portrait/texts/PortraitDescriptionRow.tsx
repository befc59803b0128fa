import { useAppStore } from '../../../../base/app/stores/appStore'
import type { DetailsRowProps } from '../../rows/rowProps'
import { PortraitTruncatedText } from './PortraitTruncatedText'
import { portraitTexts } from './portraitTexts'

export function PortraitDescriptionRow({ styling, textAlign, ...subject }: DetailsRowProps & { textAlign?: 'center' }) {
  const language = useAppStore(state => state.selectedLanguage)
  return <PortraitTruncatedText {...portraitTexts(subject, language)} styling={styling} textAlign={textAlign} />
}
