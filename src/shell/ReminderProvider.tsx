// Shows due reminders above the current page, and opens the channel of a notification that has started the application.
import { type ReactNode, useEffect, useMemo, useRef, useState } from 'react'
import type { PlayOptions } from '../base/app/items/adapterTypes'
import { getContentAdapter } from '../base/app/items/contentAdapters'
import { showUnavailableToast } from '../base/app/items/showUnavailableToast'
import { getCurrentScreenNameByRef } from '../base/app/routes/currentScreen'
import { Navigation } from '../base/app/routes/navigation'
import { ScreenNames } from '../base/app/routes/screenNames'
import { appStore } from '../base/app/stores/appStore'
import { useProfileStore } from '../base/app/stores/profileStore'
import { type LaunchingNotification, localNotifications } from '../base/host/localNotifications'
import { Modal } from '../kit/modals/Modal'
import { getGlobalStyles } from '../kit/styles/globalStyles'
import { createVisibilityFilter } from '../services/content/visibleItems'
import { type DueReminder, type ReminderAlerts, startReminderAlerts } from '../services/profiles/reminders/alerts'
import { ReminderContext } from '../services/profiles/reminders/context'

export function ReminderProvider({ children }: { children: ReactNode }) {
  const [currentReminder, setCurrentReminder] = useState<DueReminder>()
  const alerts = useRef<ReminderAlerts>(undefined)
  useEffect(() => {
    alerts.current = startReminderAlerts(setCurrentReminder)
    return alerts.current.stop
  }, [])

  const hasInitialNotification = useLaunchingNotification()
  const { askForAlarmPermission } = localNotifications
  const reminders = useMemo(
    () => ({ currentReminder, hasInitialNotification, askForAlarmPermission }),
    [currentReminder, hasInitialNotification],
  )
  const dismiss = () => alerts.current?.dismiss()
  return (
    <ReminderContext value={reminders}>
      {children}
      {currentReminder && (
        <Modal
          type="reminder_start"
          styling={getGlobalStyles().getModal(appStore.getState().application.theme?.modals?.exit)}
          program={currentReminder.program}
          focusKey="reminder-modal-screen"
          testID="remindercontext_modal_element"
          setShowModal={dismiss}
          submitChoice={() => {
            playChannel(currentReminder.channel)
            dismiss()
          }}
        />
      )}
    </ReminderContext>
  )
}

/** Opens the channel of the notification that has started the application, once a profile is chosen. */
function useLaunchingNotification(): boolean {
  const [launching, setLaunching] = useState<LaunchingNotification>()
  const hasProfile = useProfileStore(state => Boolean(state.currentProfile.id))
  useEffect(() => void localNotifications.launching().then(setLaunching), [])
  useEffect(() => {
    if (!launching || !hasProfile) return
    setLaunching(undefined)
    playChannelOf(launching)
    // Opens Home if neither the choice of a profile nor the notification has led away from the page with the profiles.
    if (getCurrentScreenNameByRef() === ScreenNames.Profiles) Navigation.reset({ routes: [{ name: ScreenNames.Home }] })
  }, [launching, hasProfile])
  return launching !== undefined
}

/**
 * Plays the catalogue's channel if the current profile may see it: the stored one may be outdated, and another profile
 * may have set the reminder.
 */
function playChannel(stored: { _id: string } | undefined, options?: PlayOptions): void {
  const channels = getContentAdapter('Channels')
  const channel = stored && channels.getFlatList().get(stored._id)
  if (channel && createVisibilityFilter()(channel)) channels.play(channel, options)
  else showUnavailableToast()
}

function playChannelOf({ notification }: LaunchingNotification): void {
  try {
    playChannel(JSON.parse(notification.data?.channel ?? ''), { fromRecommendations: true })
  } catch {
    // The notification names no channel.
  }
}
