import { addresses } from '../src/base/app/deployment/globals'
import { appStore } from '../src/base/app/stores/appStore'
import { contentStore } from '../src/base/app/stores/contentStore'

/** Shows a provider's logo on the tiles of its titles, which the demo's theme has switched off. */
export function showProviderLogo(provider: string): void {
  const { application } = appStore.getState()
  const provider_logo = { ...application.theme?.provider_logo, show: true }
  appStore.setState({ application: { ...application, theme: { ...application.theme, provider_logo } } })
  contentStore.getState().setProviderLogos(new Map([[provider, `${addresses().contentCdn}art/logo.svg`]]))
}
