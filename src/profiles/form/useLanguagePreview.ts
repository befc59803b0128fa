import { useEffect, useRef, useState } from 'react'
import { appStore } from '../../app/stores/appStore'
import { getLanguageCodeSafe } from '../../app/texts/languageCodes'
import { setAppLanguage } from '../../app/texts/setAppLanguage'

/** The whole application speaks this language while a page with `useLanguagePreview` is open. */
export const previewLanguage = (name: string): void =>
  appStore.setState({ selectedLanguage: name, selectedLanguageCode: getLanguageCodeSafe(name) })

/** Brings back the language of before when its page closes, unless the viewer has settled on another. */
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
