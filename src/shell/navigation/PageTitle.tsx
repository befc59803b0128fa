import { useEffect } from 'react'
import { getGlobals } from '../../base/app/deployment/globals'
import { useLayoutVersion } from '../../base/app/layout/layoutMemo'
import { Navigation, useRouteTree } from '../../base/app/routes/navigation'
import { useContentStore } from '../../base/app/stores/contentStore'
import { titleOfPage } from './titleOfPage'

/** Sets the title of the browser's window to that of the page in front. */
export function PageTitle() {
  useLayoutVersion()
  useRouteTree()
  const front = Navigation.getCurrentRoute()
  const title = useContentStore(content => front && titleOfPage(front, content))
  useEffect(() => {
    document.title = [title, getGlobals().AppName].filter(Boolean).join(' – ')
  }, [title])
  return null
}
