import type { ComponentType } from 'react'
import { useRoute } from '../../app/routes/page'
import type { Route } from '../../app/routes/routeTree'
import { ErrorBoundary } from '../../focus/ErrorBoundary'
import { SETTINGS_PAGES, type SettingsPage } from './settingsPages'

/** The page of an entry. */
export function SelectedPage({ page }: { page: SettingsPage }) {
  const route = useRoute()
  const Page: ComponentType<{ route: Route }> = SETTINGS_PAGES[page]
  if (!route) return null
  return (
    <ErrorBoundary key={page} place="element">
      <Page route={route} />
    </ErrorBoundary>
  )
}
