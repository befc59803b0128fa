// Loads the guide of one day for a page.
import { useEffect, useState } from 'react'
import { useJitteredClock, useMinuteClock } from '../../base/app/clocks/minuteClock'
import { createBackoff } from '../../base/app/requests/backoff'
import { useIsCovered, useIsCoveredRef } from '../../base/app/routes/page'
import { epgStore, useEpgStore } from '../../base/app/stores/epgStore'
import { toastStore } from '../../base/app/stores/toastStore'
import type { EpgChannel } from '../../base/schemas/epg'
import { getStorageErrorKey } from '../content/fetchJson'
import { getEpgDataOtherDate, refreshTodaysGuide } from '../content/guide/epgBundles'
import { calculateDayOffset, getStartOfTheDayTimestamp } from './guideDays'

/** `day` is in milliseconds, and undefined for today. A new object with the same `day` starts another `load`. */
export type ChosenDay = { day?: number }
type LoadedDay = { choice: ChosenDay; rows?: EpgChannel[]; hasFailed: boolean }

const NO_ROWS: EpgChannel[] = []

export function useGuide(choice: ChosenDay) {
  const today = useMinuteClock(now => getStartOfTheDayTimestamp(now * 1000))
  const selectedDate = choice.day ?? today
  const offsetDay = calculateDayOffset(selectedDate, today)
  const isToday = choice.day === undefined
  const [loadedDay, setLoadedDay] = useState(() => (isToday ? undefined : rowsOfGuideBelow(choice, offsetDay)))
  const currentDay = loadedDay?.choice === choice ? loadedDay : undefined

  const loadingDay = useJitteredClock(now => getStartOfTheDayTimestamp(now * 1000))
  const loadedOn = isToday ? loadingDay : undefined
  const isCoveredNow = useIsCoveredRef()
  // biome-ignore lint/correctness/useExhaustiveDependencies: at midnight, the guide of the new day may have to be loaded
  useEffect(() => {
    if (currentDay?.rows) return
    let isWanted = true
    const backoff = createBackoff()
    async function loadUntilComplete(): Promise<void> {
      for (let isRetry = false; ; isRetry = true) {
        const result = await load(choice)
        if (!isWanted) return
        if (result.hasFailed && !isRetry) toastStore.getState().showToast(getStorageErrorKey(), 'error')
        setLoadedDay(result)
        // Today's guide has retries of its own.
        if (!result.hasFailed || isToday) return
        // Each press ends the delay, also one on a page above the guide.
        do await backoff.pause()
        while (isCoveredNow.current)
        if (!isWanted) return
      }
    }
    void loadUntilComplete()
    return () => {
      isWanted = false
      backoff.end()
    }
  }, [choice, loadedOn])
  // Also loads today's programmes when a new day begins, because other pages may need them.
  // biome-ignore lint/correctness/useExhaustiveDependencies: see above
  useEffect(() => void refreshTodaysGuide(), [loadingDay])

  const epgTv = useEpgStore(state => state.epgTv)
  const loaded = currentDay !== undefined || (isToday && epgTv.length > 0)

  // Sets the day again when this page is uncovered, as another guide above it may have changed the day in the store.
  const isCovered = useIsCovered()
  useEffect(() => {
    if (loaded && !isCovered) epgStore.setState({ epgOffSetDay: offsetDay })
  }, [loaded, isCovered, offsetDay])
  useEffect(() => () => epgStore.setState({ epgOffSetDay: 0 }), [])

  return {
    guide: isToday ? epgTv : (currentDay?.rows ?? NO_ROWS),
    loaded,
    hasFailed: currentDay?.hasFailed === true,
    today,
    selectedDate,
    offsetDay,
  }
}

/** The rows that the guide below this page has already loaded, if it shows the same day. */
function rowsOfGuideBelow(choice: ChosenDay, offsetDay: number): LoadedDay | undefined {
  const { epgOffSetDay, epgTvExtra: rows } = epgStore.getState()
  return epgOffSetDay === offsetDay ? { choice, rows, hasFailed: false } : undefined
}

async function load(choice: ChosenDay): Promise<LoadedDay> {
  if (choice.day === undefined) return { choice, hasFailed: !(await refreshTodaysGuide()) }
  const isComplete = await getEpgDataOtherDate(calculateDayOffset(choice.day))
  return { choice, rows: epgStore.getState().epgTvExtra, hasFailed: !isComplete }
}
