import { beforeEach, expect, test, vi } from 'vitest'
import { appStore } from '../base/app/stores/appStore'
import { authStore } from '../base/app/stores/authStore'
import { contentStore } from '../base/app/stores/contentStore'
import { uiStore } from '../base/app/stores/uiStore'
import { restoreStoredVariables } from './storedVariables'

const stored = vi.hoisted(() => new Map<string, string>())
const storage = vi.hoisted(() => ({ get: async (key: string) => stored.get(key) }))
vi.mock('../base/host/stored/storage', () => ({ keyValueStorage: storage }))
vi.mock('../base/host/stored/secureStorage', () => ({ secureStorage: storage }))

beforeEach(() => stored.clear())

const restored = () => {
  const { selectedLanguage, selectedLanguageCode } = appStore.getState()
  const { appId, userId, pass, autoLogin } = authStore.getState()
  const { isOnboardingFinished } = uiStore.getState()
  return [selectedLanguage, selectedLanguageCode, appId, userId, pass, autoLogin, isOnboardingFinished]
}

test('stored values are restored, and missing or unreadable ones get their defaults', async () => {
  const message = { message: 'Try a comedy', ts: 1 }
  for (const [key, value] of Object.entries({
    Selected_Language: 'Deutsch',
    Selected_Language_Code: 'de',
    ServiceID: 'one',
    UserID: 'demo',
    Pass: 'secret',
    AutoLogin: true,
    OnboardingFinished: true,
    last_ai_message: message,
  }))
    stored.set(key, JSON.stringify(value))
  await restoreStoredVariables()
  expect(restored()).toEqual(['Deutsch', 'de', 'one', 'demo', 'secret', true, true])

  stored.clear()
  stored.set('UserID', '{"half')
  stored.set('Selected_Language', '""')
  stored.set('AutoLogin', 'false')
  stored.set('OnboardingFinished', 'null')
  await restoreStoredVariables()
  expect(restored()).toEqual(['', 'en', '', '', '', false, false])
  expect(contentStore.getState().lastAiMessage).toEqual(message)
})

test.each([
  [['English', 'Deutsch'], 'Deutsch', 'Deutsch'],
  [['Deutsch', 'English'], 'Français', 'English'],
  [['Deutsch', 'Italiano'], 'Français', 'Deutsch'],
  [['Deutsch', 'Italiano'], undefined, 'Deutsch'],
])(
  'with the languages %j and the stored choice %s, the application starts in %s',
  async (names, language, expected) => {
    const languages = names.map(name => ({ name, code: name.slice(0, 2).toLowerCase() }))
    appStore.getState().setApplication({ settings: { languages } })
    if (language) stored.set('Selected_Language', JSON.stringify(language))
    if (language) stored.set('Selected_Language_Code', JSON.stringify(language.slice(0, 2).toLowerCase()))
    await restoreStoredVariables()
    expect(restored().slice(0, 2)).toEqual([expected, expected.slice(0, 2).toLowerCase()])
  },
)
