// Dates speak the viewer's language, and the page says which it is. Dates keep the one they have when its locale can't be
// had.
import dayjs from 'dayjs'
import { setPageLanguage } from '../../host/page'
import { appStore } from '../stores/appStore'
import { textsStore } from './texts'

const selectedCode = () => appStore.getState().selectedLanguageCode

let change = Promise.resolve()

/** Settles once dates speak the chosen language, or can't. For dates that are written only once. */
export const dateLanguage = (): Promise<void> => change

export function followDateLanguage(): void {
  change = setDateLanguage(selectedCode())
  appStore.subscribe(({ selectedLanguageCode: code }, before) => {
    if (code !== before.selectedLanguageCode) change = setDateLanguage(code)
  })
}

async function setDateLanguage(code: string): Promise<void> {
  setPageLanguage(code)
  try {
    const locale = Object.hasOwn(dayjs.Ls, code) ? code : await (await import('./dateLocales')).loadDateLocale(code)
    const before = dayjs.locale()
    if (locale && code === selectedCode()) dayjs.locale(locale)
    // They are texts that come late.
    if (dayjs.locale() !== before) textsStore.setState(({ edition }) => ({ edition: edition + 1 }))
  } catch {}
}
