import { useMemo } from 'react'
import { useAppStore } from '../stores/appStore'
import { getTranslation, textsStore } from './texts'

/** The translation function, a new one for each language and for texts that come late: whoever uses it is drawn again. */
export function useTranslation(): typeof getTranslation {
  const language = useAppStore(state => state.selectedLanguage)
  const edition = textsStore(state => state.edition)
  // biome-ignore lint/correctness/useExhaustiveDependencies: they are what makes it a new function
  return useMemo(() => key => getTranslation(key), [language, edition])
}
