// When the current profile's reminders come up: one at a time, two minutes before the programme. A notification is set
// for a little later, and shows only where the application didn't run to take it back.

import { serviceTimeMs, serviceTimeSeconds } from '../../../app/clocks/serviceClock'
import { epgStore } from '../../../app/stores/epgStore'
import { profileStore } from '../../../app/stores/profileStore'
import { getTranslation } from '../../../app/texts/texts'
import { findCurrentChannelProgram } from '../../../content/guide/channelProgram'
import { createVisibilityFilter } from '../../../content/visibleItems'
import { onAppState } from '../../../host/appState'
import { localNotifications } from '../../../host/localNotifications'
import type { ContentItem } from '../../../schemas/contentItem'

export type DueReminder = {
  program: { i: string; n?: string; d?: string; s: number; e: number }
  channel?: ContentItem
}

const LEAD_MS = 120_000
const LATEST_SECONDS = 120
const LEAST_WAIT_MS = 5000
const LEAST_SHOWN_MS = 60_000
const NOTIFICATION_LATER_MS = 5000
/** Timers stand still while a device sleeps, and its clock may be set at any time: no long wait is trusted. */
const LOOK_AGAIN_MS = 20_000

const keyOf = ({ program }: DueReminder) => `${program.i}_${program.s}`

/** Not those of channels that the profile may no longer see. */
function heldReminders(): DueReminder[] {
  const isVisible = createVisibilityFilter()
  const held = (profileStore.getState().currentProfile.reminders ?? []) as DueReminder[]
  return held.filter(({ program, channel }) => program && (!channel || isVisible(channel))).map(withTimesOfToday)
}

/** It may have been set days ago, and the programme moved since. One that today's guide lacks keeps its times. */
function withTimesOfToday({ program, channel }: DueReminder): DueReminder {
  const { s, e } =
    (channel && findCurrentChannelProgram(channel).programList.find(({ i }) => i === program.i)) ?? program
  return { channel, program: { ...program, s: Number(s), e: Number(e) } }
}

export type ReminderAlerts = { dismiss(): void; stop(): void }

/** `show` hears of the reminder that is due, and gets nothing when that is over. */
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
    return heldReminders()
      .filter(one => one.program.e > now && now - one.program.s <= LATEST_SECONDS && !handled.has(keyOf(one)))
      .sort((one, other) => one.program.s - other.program.s)[0]
  }

  function schedule(): void {
    if (isShown) return
    cancel()
    timer = setTimeout(schedule, LOOK_AGAIN_MS)
    const next = nextReminder()
    if (!next) return
    const { program, channel } = next
    const wait = Math.max(LEAST_WAIT_MS, program.s * 1000 - LEAD_MS - serviceTimeMs())
    if (wait <= LOOK_AGAIN_MS) {
      clearTimeout(timer)
      timer = setTimeout(() => alert(next), wait)
    }
    localNotifications.schedule({
      id: program.i,
      time: Date.now() + wait + NOTIFICATION_LATER_MS,
      title: program.n,
      subtitle: getTranslation('reminder_start_title'),
      body: program.d,
      data: { channel: JSON.stringify(channel) },
    })
  }

  function alert(reminder: DueReminder): void {
    handled.add(keyOf(reminder))
    localNotifications.cancel(reminder.program.i)
    // The device may have slept through it.
    isShown = reminder.program.e > serviceTimeSeconds()
    if (!isShown) {
      schedule()
      return
    }
    show(reminder)
    // Unanswered, it would hold back the next one. Several programmes may begin at the same time.
    const end = Math.min(reminder.program.s + LATEST_SECONDS, nextReminder()?.program.s ?? Infinity)
    timer = setTimeout(dismiss, Math.max(LEAST_SHOWN_MS, end * 1000 - serviceTimeMs()))
  }

  function dismiss(): void {
    isShown = false
    show(undefined)
    schedule()
  }

  let listed = heldReminders().map(keyOf).join()
  const follow = () => {
    const listedBefore = listed
    listed = heldReminders().map(keyOf).join()
    if (listed !== listedBefore) schedule()
  }
  const ends = [
    profileStore.subscribe(({ currentProfile }, before) => {
      if (currentProfile.id !== before.currentProfile.id) {
        handled.clear()
        dismiss()
      }
      follow()
    }),
    epgStore.subscribe(({ epgTv }, before) => epgTv !== before.epgTv && follow()),
    onAppState(state => state === 'active' && schedule()),
    cancel,
  ]
  schedule()
  return {
    dismiss,
    stop() {
      for (const end of ends) end()
    },
  }
}
