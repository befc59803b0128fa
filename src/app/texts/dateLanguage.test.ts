import dayjs from 'dayjs'
import { expect, test, vi } from 'vitest'
import { appStore } from '../stores/appStore'
import { followDateLanguage } from './dateLanguage'
import { textsStore } from './texts'

const monday = () => dayjs('2026-03-02').format('dddd')

test('dates follow the language, also where they are drawn already, and the last choice wins', async () => {
  const page = { documentElement: { lang: '' } }
  vi.stubGlobal('window', { document: page })
  followDateLanguage()
  for (const [codes, name, edition] of [
    [['de'], 'Montag', 1],
    [['fr', 'en'], 'Monday', 2],
    [['nl-XX'], 'maandag', 3],
    [['unknown'], 'maandag', 3],
  ] as const) {
    for (const selectedLanguageCode of codes) appStore.setState({ selectedLanguageCode })
    await vi.dynamicImportSettled()
    expect([monday(), page.documentElement.lang, textsStore.getState().edition]).toEqual([name, codes.at(-1), edition])
  }
})
