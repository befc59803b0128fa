// Keeps the viewer, profile, language and page in crash reports up to date.
import { Event } from '../../../base/app/event'
import { getCurrentScreenNameByRef } from '../../../base/app/routes/currentScreen'
import { appStore } from '../../../base/app/stores/appStore'
import { authStore } from '../../../base/app/stores/authStore'
import { profileStore } from '../../../base/app/stores/profileStore'
import { onMemoryWarning } from '../../../base/host/appState'
import type { CrashClient } from './crashClient'

/** The returned function stops the updates. */
export function startCrashReportingContextEnrichment(client: CrashClient): () => void {
  const updateRoute = (route: string) => {
    if (!route) return
    client.setContext(route)
    client.leaveBreadcrumb('Screen changed', { to: route }, 'navigation')
  }
  const updateUser = ({ userId, user } = authStore.getState()) =>
    client.setUser(userId || undefined, user?.username || undefined)
  const updateProfile = ({ currentProfile } = profileStore.getState()) =>
    client.addMetadata('profile', { id: currentProfile?.id, name: currentProfile?.name })
  const updateLanguage = ({ selectedLanguage } = appStore.getState()) => client.addMetadata('app', { selectedLanguage })

  updateRoute(getCurrentScreenNameByRef())
  updateUser()
  updateProfile()
  updateLanguage()
  const stops = [
    Event.subscribe('routeChange', ({ route }) => updateRoute(route)),
    authStore.subscribe((now, before) => {
      if (now.userId !== before.userId || now.user !== before.user) updateUser(now)
    }),
    profileStore.subscribe((now, before) => now.currentProfile !== before.currentProfile && updateProfile(now)),
    appStore.subscribe((now, before) => now.selectedLanguage !== before.selectedLanguage && updateLanguage(now)),
    onMemoryWarning(() => client.leaveBreadcrumb('Memory warning', undefined, 'state')),
  ]
  return () => {
    for (const stop of stops) stop()
  }
}
