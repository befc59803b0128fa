import { useEffect, useRef, useState } from 'react'
import { appStore } from '../../../base/app/stores/appStore'
import { getLanguageCodeSafe } from '../../../base/app/texts/languageCodes'
import { setAppLanguage } from '../../../base/app/texts/setAppLanguage'

/** Shows the application in this language without storing the choice. */
export const previewLanguage = (name: string): void =>
  appStore.setState({ selectedLanguage: name, selectedLanguageCode: getLanguageCodeSafe(name) })

/** Restores the previous language when the page closes, unless `commitLanguage` was called. */
export function useLanguagePreview() {
  const [original] = useState(() => {
    const { selectedLanguage, selectedLanguageCode } = appStore.getState()
    return { selectedLanguage, selectedLanguageCode }
  })
  const isCommitted = useRef(false)
  useEffect(
    () => () => {
      if (!isCommitted.current) appStore.setState(original)
    },
    [original],
  )
  return {
    originalLanguage: original.selectedLanguage,
    commitLanguage(name: string) {
      isCommitted.current = true
      setAppLanguage(name, getLanguageCodeSafe(name))
    },
  }
}
