// Restores the viewer's language, credentials and other values from earlier sessions.

import { appStore } from '../base/app/stores/appStore'
import { authStore } from '../base/app/stores/authStore'
import { type ContentState, contentStore } from '../base/app/stores/contentStore'
import { retrieveJson } from '../base/app/stores/jsonStorage'
import { uiStore } from '../base/app/stores/uiStore'

function loadStorageVariables() {
  return Promise.all([
    retrieveJson<string>('Selected_Language'),
    retrieveJson<string>('ServiceID'),
    retrieveJson<string>('UserID'),
    retrieveJson<string>('Pass'),
    retrieveJson<boolean>('AutoLogin'),
    retrieveJson<boolean>('OnboardingFinished'),
    retrieveJson<string>('Selected_Language_Code'),
    retrieveJson<ContentState['lastAiMessage']>('last_ai_message'),
  ])
}

/** Replaces a language that the operator doesn't offer with English, or else with the operator's first language. */
function offeredLanguage(name: string, code: string) {
  const languages = appStore.getState().application.settings?.languages ?? []
  const find = (languageName: string) => languages.find(language => language.name === languageName)
  const replacement = find(name) ? undefined : (find('English') ?? languages[0])
  return {
    selectedLanguage: replacement?.name ?? name,
    selectedLanguageCode: replacement ? (replacement.code ?? '') : code,
  }
}

export async function restoreStoredVariables(): Promise<void> {
  const [language, appId, userId, pass, autoLogin, isOnboardingFinished, code, lastAiMessage] =
    await loadStorageVariables()
  appStore.setState(offeredLanguage(language ?? 'English', code ?? 'en'))
  authStore.setState({ appId: appId ?? '', userId: userId ?? '', pass: pass ?? '', autoLogin: autoLogin ?? false })
  uiStore.setState({ isOnboardingFinished: isOnboardingFinished ?? false })
  if (lastAiMessage) contentStore.setState({ lastAiMessage })
}
