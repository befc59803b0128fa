import { type ComponentType, useState } from 'react'
import { useRoute } from '../../app/routes/page'
import type { Route } from '../../app/routes/routeTree'
import { ErrorBoundary } from '../../focus/ErrorBoundary'
import { SETTINGS_PAGES, type SettingsPage } from './settingsPages'

/** Each press on an entry opens its page anew: what could not be loaded is tried again. */
export function useSelectedPage(first?: SettingsPage) {
  const [selected, setSelected] = useState({ page: first, opening: 0 })
  const select = (page: SettingsPage) => setSelected(({ opening }) => ({ page, opening: opening + 1 }))
  return { ...selected, select }
}

/** The page of an entry. Its key is the opening. */
export function SelectedPage({ page }: { page: SettingsPage }) {
  const route = useRoute()
  const Page: ComponentType<{ route: Route }> = SETTINGS_PAGES[page]
  if (!route) return null
  return (
    <ErrorBoundary place="element">
      <Page route={route} />
    </ErrorBoundary>
  )
}
