import { ScreenNames } from '../../../app/routes/screenNames'
import { inLanguageOrFirst } from '../../../app/texts/inLanguage'
import { isMediaPage, isProgrammePage, type Subject } from '../../rows/rowProps'
import { textIn } from '../../rows/texts/titleFacts'

/** The name and the text of an upright page. A title's text that the operator has left empty in a language stays empty. */
export function portraitTexts({ item, type, seasonIndex = 0 }: Subject, language: string) {
  if (isProgrammePage(type)) return { title: item.program?.n ?? '', text: item.program?.d ?? '' }
  if (!isMediaPage(type)) return { title: '', text: '' }
  const title = item.name ?? ''
  if (type === ScreenNames.Seasons) return { title, text: textIn(item.seasons?.[seasonIndex]?.translations, language) }
  return { title, text: inLanguageOrFirst(item.translations, language)?.t ?? '' }
}
