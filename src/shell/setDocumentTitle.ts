import { getGlobals } from '../app/deployment/globals'

/** What a browser reads from the page's head, where it differs between deployments. */
export function setDocumentTitle(): void {
  const { AppName } = getGlobals()
  if (AppName) document.title = AppName
}
