// What a browser needs to install the application: it gets the operator's name, icon and colour, and a window of its own.
import { getGlobals } from '../app/deployment/globals'
import { appStore } from '../app/stores/appStore'

export function addWebAppManifest(): void {
  const { branding, theme } = appStore.getState().application
  const { AppName } = getGlobals()
  const logo = branding?.logos?.icon
  const ground = theme?.app?.background_color1
  const start = new URL('./', document.baseURI).href
  // The manifest has no address that a relative one could be read from.
  const icon = logo && new URL(logo, start).href
  const manifest = {
    name: AppName,
    short_name: AppName,
    id: start,
    start_url: start,
    scope: start,
    display: 'standalone',
    background_color: ground,
    theme_color: ground,
    icons: icon ? [{ src: icon, sizes: 'any' }] : [],
  }
  const file = new Blob([JSON.stringify(manifest)], { type: 'application/manifest+json' })
  addLink('manifest', URL.createObjectURL(file))
  // Safari takes the icon from the page.
  if (icon) addLink('apple-touch-icon', icon)
}

function addLink(rel: string, href: string): void {
  document.head.append(Object.assign(document.createElement('link'), { rel, href }))
}
