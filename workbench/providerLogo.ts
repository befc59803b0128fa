import { addresses } from '../src/app/deployment/globals'
import { appStore } from '../src/app/stores/appStore'
import { contentStore } from '../src/app/stores/contentStore'

/** The demo's theme has no strip on its tiles: this switches it on for the titles of one provider. */
export function showProviderLogo(provider: string): void {
  const { application } = appStore.getState()
  const provider_logo = { ...application.theme?.provider_logo, show: true }
  appStore.setState({ application: { ...application, theme: { ...application.theme, provider_logo } } })
  contentStore.getState().setProviderLogos(new Map([[provider, `${addresses().contentCdn}art/logo.svg`]]))
}
