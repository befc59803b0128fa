// Shows the current profile's reminders one at a time. A notification of the next one is scheduled too.

import { deviceTimeMs } from '../../../base/app/clocks/deviceClock'
import { serviceTimeMs, serviceTimeSeconds } from '../../../base/app/clocks/serviceClock'
import { epgStore } from '../../../base/app/stores/epgStore'
import { profileStore } from '../../../base/app/stores/profileStore'
import { getTranslation } from '../../../base/app/texts/texts'
import { onAppState } from '../../../base/host/appState'
import { localNotifications } from '../../../base/host/localNotifications'
import type { ContentItem } from '../../../base/schemas/contentItem'
import { findCurrentChannelProgram } from '../../content/guide/channelProgram'
import { createVisibilityFilter } from '../../content/visibleItems'

export type DueReminder = {
  program: { i: string; n?: string; d?: string; s: number; e: number }
  channel?: ContentItem
}

const LEAD_MS = 120_000
const MAX_LATENESS_SECONDS = 120
const MIN_DELAY_MS = 5000
const MIN_SHOWN_MS = 60_000
const NOTIFICATION_DELAY_MS = 5000
/** Timers stop while a device sleeps, so the reminders are checked at this interval. */
const CHECK_INTERVAL_MS = 20_000

const keyOf = ({ program }: DueReminder) => `${program.i}_${program.s}`

/** Leaves out the reminders of channels that the profile may no longer see. */
function visibleReminders(): DueReminder[] {
  const isVisible = createVisibilityFilter()
  const reminders = (profileStore.getState().currentProfile.reminders ?? []) as DueReminder[]
  return reminders.filter(({ program, channel }) => program && (!channel || isVisible(channel))).map(withCurrentTimes)
}

/** Takes the times from the guide if it lists the programme, which may have been moved since the reminder was set. */
function withCurrentTimes({ program, channel }: DueReminder): DueReminder {
  const { s, e } =
    (channel && findCurrentChannelProgram(channel).programList.find(({ i }) => i === program.i)) ?? program
  return { channel, program: { ...program, s: Number(s), e: Number(e) } }
}

export type ReminderAlerts = { dismiss(): void; stop(): void }

/** Calls `show` with a reminder that is due, and without one when its dialog has to close. */
export function startReminderAlerts(show: (reminder: DueReminder | undefined) => void): ReminderAlerts {
  const handled = new Set<string>()
  let isShown = false
  let timer: ReturnType<typeof setTimeout> | undefined

  function cancel(): void {
    clearTimeout(timer)
    localNotifications.cancelAll()
  }

  function nextReminder(): DueReminder | undefined {
    const now = serviceTimeSeconds()
    return visibleReminders()
      .filter(one => one.program.e > now && now - one.program.s <= MAX_LATENESS_SECONDS && !handled.has(keyOf(one)))
      .sort((one, other) => one.program.s - other.program.s)[0]
  }

  function schedule(): void {
    if (isShown) return
    cancel()
    timer = setTimeout(schedule, CHECK_INTERVAL_MS)
    const next = nextReminder()
    if (!next) return
    const { program, channel } = next
    const delay = Math.max(MIN_DELAY_MS, program.s * 1000 - LEAD_MS - serviceTimeMs())
    if (delay <= CHECK_INTERVAL_MS) {
      clearTimeout(timer)
      timer = setTimeout(() => alert(next), delay)
    }
    localNotifications.schedule({
      id: program.i,
      time: deviceTimeMs() + delay + NOTIFICATION_DELAY_MS,
      title: program.n,
      subtitle: getTranslation('reminder_start_title'),
      body: program.d,
      data: { channel: JSON.stringify(channel) },
    })
  }

  function alert(reminder: DueReminder): void {
    handled.add(keyOf(reminder))
    localNotifications.cancel(reminder.program.i)
    // A reminder whose programme is over isn't shown: the device may have slept meanwhile.
    isShown = reminder.program.e > serviceTimeSeconds()
    if (!isShown) {
      schedule()
      return
    }
    show(reminder)
    // Several programmes may start at the same time, so the dialog stays for a minimum time.
    const end = Math.min(reminder.program.s + MAX_LATENESS_SECONDS, nextReminder()?.program.s ?? Infinity)
    timer = setTimeout(dismiss, Math.max(MIN_SHOWN_MS, end * 1000 - serviceTimeMs()))
  }

  function dismiss(): void {
    isShown = false
    show(undefined)
    schedule()
  }

  let shownKeys = visibleReminders().map(keyOf).join()
  const onRemindersChange = () => {
    const keysBefore = shownKeys
    shownKeys = visibleReminders().map(keyOf).join()
    if (shownKeys !== keysBefore) schedule()
  }
  const unsubscribers = [
    profileStore.subscribe(({ currentProfile }, before) => {
      if (currentProfile.id !== before.currentProfile.id) {
        handled.clear()
        dismiss()
      }
      onRemindersChange()
    }),
    epgStore.subscribe(({ epgTv }, before) => epgTv !== before.epgTv && onRemindersChange()),
    onAppState(state => state === 'active' && schedule()),
    cancel,
  ]
  schedule()
  return {
    dismiss,
    stop() {
      for (const unsubscribe of unsubscribers) unsubscribe()
    },
  }
}
