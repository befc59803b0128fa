import { appStore } from '../stores/appStore'
import { storeJson } from '../stores/jsonStorage'

/** Changes the application's language, and stores the choice on the device. */
export function setAppLanguage(name: string, code: string): void {
  appStore.setState({ selectedLanguage: name, selectedLanguageCode: code, iso2: code })
  void storeJson('Selected_Language', name)
  void storeJson('Selected_Language_Code', code)
}
