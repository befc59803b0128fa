import { getGlobals } from '../base/app/deployment/globals'

export function setDocumentTitle(): void {
  const { AppName } = getGlobals()
  if (AppName) document.title = AppName
}
