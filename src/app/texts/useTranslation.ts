import { useMemo } from 'react'
import { useAppStore } from '../stores/appStore'
import { getTranslation } from './texts'

/** The translation function, a new one for each language: whoever uses it is drawn again when the language changes. */
export function useTranslation(): typeof getTranslation {
  const language = useAppStore(state => state.selectedLanguage)
  // biome-ignore lint/correctness/useExhaustiveDependencies: the language is what makes it a new function
  return useMemo(() => key => getTranslation(key), [language])
}
