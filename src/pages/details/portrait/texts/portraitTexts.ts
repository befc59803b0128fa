import { ScreenNames } from '../../../../base/app/routes/screenNames'
import { findByLanguageOrFirst } from '../../../../base/app/texts/findByLanguage'
import { type DetailsSubject, isMediaPage, isProgramPage } from '../../rows/rowProps'
import { localizedText } from '../../rows/texts/titleFacts'

export function portraitTexts({ item, type, seasonIndex = 0 }: DetailsSubject, language: string) {
  if (isProgramPage(type)) return { title: item.program?.n ?? '', text: item.program?.d ?? '' }
  if (!isMediaPage(type)) return { title: '', text: '' }
  const title = item.name ?? ''
  if (type === ScreenNames.Seasons)
    return { title, text: localizedText(item.seasons?.[seasonIndex]?.translations, language) }
  return { title, text: findByLanguageOrFirst(item.translations, language)?.t ?? '' }
}
