// Keeps what crash reports tell of the viewer in step with the application.
import { Event } from '../../../app/event'
import { getCurrentScreenNameByRef } from '../../../app/routes/currentScreen'
import { appStore } from '../../../app/stores/appStore'
import { authStore } from '../../../app/stores/authStore'
import { profileStore } from '../../../app/stores/profileStore'
import { onMemoryWarning } from '../../../host/appState'
import type { CrashClient } from './crashClient'

/** The returned function ends it. */
export function startCrashReportingContextEnrichment(client: CrashClient): () => void {
  // An empty route is skipped, so it neither replaces the context nor leaves a breadcrumb.
  const tellRoute = (route: string) => {
    if (!route) return
    client.setContext(route)
    client.leaveBreadcrumb('Screen changed', { to: route }, 'navigation')
  }
  // The default reads the store at the time of the call, so one function serves both the first
  // telling and the later changes. An empty user id or name is passed as undefined.
  const tellUser = ({ userId, user } = authStore.getState()) =>
    client.setUser(userId || undefined, user?.username || undefined)
  const tellProfile = ({ currentProfile } = profileStore.getState()) =>
    client.addMetadata('profile', { id: currentProfile?.id, name: currentProfile?.name })
  const tellLanguage = ({ selectedLanguage } = appStore.getState()) => client.addMetadata('app', { selectedLanguage })

  // The subscriptions below report later changes, so what already holds is told first. Otherwise a
  // report soon after the start would lack the viewer, profile and language.
  tellRoute(getCurrentScreenNameByRef())
  tellUser()
  tellProfile()
  tellLanguage()
  const ends = [
    Event.subscribe('routeChange', ({ route }: { route: string }) => tellRoute(route)),
    authStore.subscribe((now, before) => {
      // The stores also call back for changes to other fields. Comparing with the state before
      // keeps the client from being told the same user again.
      if (now.userId !== before.userId || now.user !== before.user) tellUser(now)
    }),
    profileStore.subscribe((now, before) => now.currentProfile !== before.currentProfile && tellProfile(now)),
    appStore.subscribe((now, before) => now.selectedLanguage !== before.selectedLanguage && tellLanguage(now)),
    onMemoryWarning(() => client.leaveBreadcrumb('Memory warning', undefined, 'state')),
  ]
  // Each entry of the list is the function that ends its own subscription.
  return () => {
    for (const end of ends) end()
  }
}
