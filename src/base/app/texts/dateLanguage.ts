// Sets the language of dates and of the HTML document.
import dayjs from 'dayjs'
import { setPageLanguage } from '../../host/page'
import { onRetryTrigger } from '../routes/retryTriggers'
import { appStore } from '../stores/appStore'
import { textsVersionStore } from './texts'

const selectedCode = () => appStore.getState().selectedLanguageCode

export function syncDateLanguage(): void {
  void setDateLanguage(selectedCode())
  appStore.subscribe(({ selectedLanguageCode: code }, before) => {
    if (code !== before.selectedLanguageCode) void setDateLanguage(code)
  })
}

async function setDateLanguage(code: string): Promise<void> {
  setPageLanguage(code)
  try {
    const locale = Object.hasOwn(dayjs.Ls, code) ? code : await (await import('./dateLocales')).loadDateLocale(code)
    const before = dayjs.locale()
    if (locale && code === selectedCode()) dayjs.locale(locale)
    // Makes components with dates re-render.
    if (dayjs.locale() !== before) textsVersionStore.setState(({ version }) => ({ version: version + 1 }))
  } catch {
    const stop = onRetryTrigger(() => {
      stop()
      if (code === selectedCode()) void setDateLanguage(code)
    })
  }
}
