import { type ComponentType, useState } from 'react'
import { useRoute } from '../../base/app/routes/page'
import type { Route } from '../../base/app/routes/routeTree'
import { ErrorBoundary } from '../../kit/focus/ErrorBoundary'
import { SETTINGS_PAGES, type SettingsPage } from './pages'

/** Selects the page of a settings entry. A new `pageKey` remounts the page, which retries failed requests. */
export function useSelectedPage(first?: SettingsPage) {
  const [selected, setSelected] = useState({ page: first, pageKey: 0 })
  const select = (page: SettingsPage) => setSelected(({ pageKey }) => ({ page, pageKey: pageKey + 1 }))
  return { ...selected, select }
}

/** The page of a settings entry. Its React key must be the `pageKey` of `useSelectedPage`. */
export function SelectedPage({ page }: { page: SettingsPage }) {
  const route = useRoute()
  const Page: ComponentType<{ route: Route }> = SETTINGS_PAGES[page]
  if (!route) return null
  return (
    <ErrorBoundary level="element">
      <Page route={route} />
    </ErrorBoundary>
  )
}
