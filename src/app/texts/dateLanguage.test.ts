import dayjs from 'dayjs'
import { expect, test, vi } from 'vitest'
import { appStore } from '../stores/appStore'
import { followDateLanguage } from './dateLanguage'

const monday = () => dayjs('2026-03-02').format('dddd')

test('dates and the page follow the language, and the last choice wins', async () => {
  const page = { documentElement: { lang: '' } }
  vi.stubGlobal('window', { document: page })
  followDateLanguage()
  for (const [codes, name] of [
    [['de'], 'Montag'],
    [['fr', 'en'], 'Monday'],
    [['nl-XX'], 'maandag'],
    [['unknown'], 'maandag'],
  ] as const) {
    for (const selectedLanguageCode of codes) appStore.setState({ selectedLanguageCode })
    await vi.dynamicImportSettled()
    expect([monday(), page.documentElement.lang]).toEqual([name, codes.at(-1)])
  }
})
