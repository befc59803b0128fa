import { Suspense } from 'react'
import { s } from '../../app/layout/sizes'
import { useRoute } from '../../app/routes/page'
import { screenOf } from '../../app/routes/screenRegistry'
import { SETTINGS_PAGES, type SettingsPage } from '../../app/routes/settingsPages'
import { ErrorBoundary } from '../../focus/ErrorBoundary'
import { View } from '../../focus/primitives'
import { CurrentAvatar, CurrentName } from './CurrentProfile'

/** The page of an entry. In place of one that isn't built stands who is watching. */
export function SelectedPage({ page }: { page: SettingsPage }) {
  const route = useRoute()
  const Page = screenOf(SETTINGS_PAGES[page])
  if (Page && route) {
    return (
      <ErrorBoundary key={page} place="element">
        <Suspense>
          <Page route={route} />
        </Suspense>
      </ErrorBoundary>
    )
  }
  return (
    <View style={{ flex: 1, alignItems: 'center', justifyContent: 'center', gap: s(14) }}>
      <CurrentAvatar size={s(120)} />
      <CurrentName width={s(320)} size="text-3xl" />
    </View>
  )
}
