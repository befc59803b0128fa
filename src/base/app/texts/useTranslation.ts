import { useMemo } from 'react'
import { useAppStore } from '../stores/appStore'
import { getTranslation, textsVersionStore } from './texts'

/** Returns `getTranslation` as a new function after a change of the language or the texts. */
export function useTranslation(): typeof getTranslation {
  const language = useAppStore(state => state.selectedLanguage)
  const version = textsVersionStore(state => state.version)
  // biome-ignore lint/correctness/useExhaustiveDependencies: a change of either must create a new function
  return useMemo(() => key => getTranslation(key), [language, version])
}
