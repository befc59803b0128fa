import { useEffect } from 'react'
import { getGlobals } from '../../base/app/deployment/globals'
import { useLayoutVersion } from '../../base/app/layout/layoutMemo'
import { Navigation, useRouteTree } from '../../base/app/routes/navigation'
import { useContentStore } from '../../base/app/stores/contentStore'
import { titleOfPage } from './titleOfPage'

/** Shows the title of the page in front, and the application's name, as the title of the browser's window. */
export function DocumentTitle() {
  useLayoutVersion()
  useRouteTree()
  const front = Navigation.getCurrentRoute()
  const title = useContentStore(content => front && titleOfPage(front, content))
  useEffect(() => {
    document.title = [title, getGlobals().AppName].filter(Boolean).join(' – ')
  }, [title])
  return null
}
