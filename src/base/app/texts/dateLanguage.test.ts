import dayjs from 'dayjs'
import { expect, test, vi } from 'vitest'
import { appStore } from '../stores/appStore'
import { contentStore } from '../stores/contentStore'
import { syncDateLanguage } from './dateLanguage'
import { loadDateLocale } from './dateLocales'
import { textsVersionStore } from './texts'

vi.mock('./dateLocales', async original => {
  const { loadDateLocale } = await original<typeof import('./dateLocales')>()
  return { loadDateLocale: vi.fn(loadDateLocale) }
})

const monday = () => dayjs('2026-03-02').format('dddd')

test('visible dates follow the language, and the last of several quick changes wins', async () => {
  const page = Object.assign(new EventTarget(), { documentElement: { lang: '' } })
  vi.stubGlobal('window', Object.assign(new EventTarget(), { document: page }))
  syncDateLanguage()
  for (const [codes, name, version] of [
    [['de'], 'Montag', 1],
    [['fr', 'en'], 'Monday', 2],
    [['nl-XX'], 'maandag', 3],
    [['unknown'], 'maandag', 3],
  ] as const) {
    for (const selectedLanguageCode of codes) appStore.setState({ selectedLanguageCode })
    await vi.dynamicImportSettled()
    expect([monday(), page.documentElement.lang, textsVersionStore.getState().version]).toEqual([
      name,
      codes.at(-1),
      version,
    ])
  }

  vi.mocked(loadDateLocale).mockRejectedValueOnce(new Error('No answer'))
  appStore.setState({ selectedLanguageCode: 'it' })
  await vi.dynamicImportSettled()
  expect(monday()).toBe('maandag')
  contentStore.setState({ dataLoadedTimestamp: 1 })
  await vi.dynamicImportSettled()
  expect(monday()).toBe('lunedì')
})
