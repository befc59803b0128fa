import { getGlobals } from '../app/deployment/globals'
import { isIOS } from '../app/device/platform'

/** What a browser reads from the page's head, where it differs between deployments. */
export function describePage(): void {
  const { AppName } = getGlobals()
  if (AppName) document.title = AppName
  // Safari would zoom in on each field, and stay there.
  if (isIOS()) document.querySelector<HTMLMetaElement>('[name=viewport]')!.content += ', maximum-scale=1'
}
