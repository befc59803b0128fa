// Opens a requested item, such as that of a pressed notification, as soon as the application is ready for it.
import { useEffect } from 'react'
import { onPushMessagePressed, type PushMessage } from '../../host/pushMessages'
import { filterAgeRatings } from '../items/ageRating'
import { getContentAdapter, hasContentAdapter } from '../items/contentAdapters'
import { filterReleaseWindow } from '../items/releaseWindow'
import { showUnavailableToast } from '../items/showUnavailableToast'
import { contentStore } from '../stores/contentStore'
import { type ContentIntent, notificationStore, useNotificationStore } from '../stores/notificationStore'
import { useProfileStore } from '../stores/profileStore'
import { Navigation } from './navigation'
import { MENU_NAVIGATOR } from './routeTree'

/** Stores the item of a pressed notification for `useNotificationIntent`. */
export const useNotifications = (): void => useEffect(() => onPushMessagePressed(handlePushMessage), [])

export function handlePushMessage({ id, data }: PushMessage): void {
  const { action, contentType, contentId } = data ?? {}
  if (action !== 'content' || typeof contentType !== 'string' || typeof contentId !== 'string') return
  notificationStore.getState().setPendingIntent({ action, contentType, contentId }, id)
}

/** If the catalogue has no items of the type after this time, the requested item counts as unavailable. */
const CATALOGUE_TIMEOUT_MS = 15_000

export function useNotificationIntent(): void {
  const intent = useNotificationStore(state => state.pendingIntent)
  const profileId = useProfileStore(state => state.currentProfile.id)
  useEffect(() => (intent && profileId ? openWhenReady(intent) : undefined), [intent, profileId])
}

/** Returns a function that cancels the opening. */
export function openWhenReady(intent: ContentIntent): () => void {
  let hasTimedOut = false
  const attempt = () => {
    const decision = decide(intent, hasTimedOut)
    if (decision === 'wait') return
    stop()
    notificationStore.getState().setPendingIntent(null)
    if (decision === 'drop') showUnavailableToast()
    else decision.open()
  }
  const timer = setTimeout(() => {
    hasTimedOut = true
    attempt()
  }, CATALOGUE_TIMEOUT_MS)
  const stops = [contentStore.subscribe(attempt), Navigation.subscribe(attempt), () => clearTimeout(timer)]
  const stop = () => {
    for (const end of stops) end()
  }
  attempt()
  return stop
}

function decide({ contentType, contentId }: ContentIntent, hasTimedOut: boolean): 'wait' | 'drop' | { open(): void } {
  if (!hasContentAdapter(contentType)) return 'drop'
  const adapter = getContentAdapter(contentType)
  const target = adapter.linkTarget(contentId)
  const isVisible = target && filterReleaseWindow(filterAgeRatings([target.item])).length > 0
  if (!isVisible) return adapter.getFlatList().size > 0 || hasTimedOut ? 'drop' : 'wait'
  const isMenuInFront = Navigation.getState()?.routes.at(-1)?.name === MENU_NAVIGATOR
  return isMenuInFront ? target : 'wait'
}
