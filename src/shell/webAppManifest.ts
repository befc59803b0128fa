// Lets browsers install the application with its name, icon and colour, and in its own window.
import { getGlobals } from '../base/app/deployment/globals'
import { appStore } from '../base/app/stores/appStore'

export function addWebAppManifest(): void {
  const { branding, theme } = appStore.getState().application
  const { AppName } = getGlobals()
  const logo = branding?.logos?.icon
  const backgroundColor = theme?.app?.background_color1
  const start = new URL('./', document.baseURI).href
  // An absolute address, because the manifest is a blob and can't resolve relative ones.
  const icon = logo && new URL(logo, start).href
  const manifest = {
    name: AppName,
    short_name: AppName,
    id: start,
    start_url: start,
    scope: start,
    display: 'standalone',
    background_color: backgroundColor,
    theme_color: backgroundColor,
    icons: icon ? [{ src: icon, sizes: 'any' }] : [],
  }
  const file = new Blob([JSON.stringify(manifest)], { type: 'application/manifest+json' })
  addLink('manifest', URL.createObjectURL(file))
  // Safari uses this icon instead of the manifest's.
  if (icon) addLink('apple-touch-icon', icon)
}

function addLink(rel: string, href: string): void {
  document.head.append(Object.assign(document.createElement('link'), { rel, href }))
}
