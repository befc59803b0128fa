import { useMemo } from 'react'
import { useAppStore } from '../stores/appStore'
import { getTranslation } from './texts'

/** The translation function, a new one for each language: whoever uses it is drawn again when the language changes. */
export function useTranslation(): typeof getTranslation {
  const language = useAppStore(state => state.selectedLanguage)
  return useMemo(() => key => getTranslation(key), [language])
}
