// The guide of one day, loaded for the page that shows it.
import { useEffect, useState } from 'react'
import { useJitteredClock, useMinuteClock } from '../../app/clocks/minuteClock'
import { useIsCovered } from '../../app/routes/page'
import { epgStore, useEpgStore } from '../../app/stores/epgStore'
import { toastStore } from '../../app/stores/toastStore'
import { getStorageErrorKey } from '../../content/fetchJson'
import { getEpgDataOtherDate, refreshTodaysGuide } from '../../content/guide/epgBundles'
import type { EpgChannel } from '../../schemas/epg'
import { calculateDayOffset, getStartOfTheDayTimestamp } from './guideDays'

/** Each record is one load. Without a day, in milliseconds, it means today, whichever day that becomes. */
export type ChosenDay = { day?: number }
type Answer = { choice: ChosenDay; rows?: EpgChannel[]; hasFailed: boolean }

const NO_ROWS: EpgChannel[] = []

export function useGuide(choice: ChosenDay) {
  const today = useMinuteClock(now => getStartOfTheDayTimestamp(now * 1000))
  const selectedDate = choice.day ?? today
  const offsetDay = calculateDayOffset(selectedDate, today)
  const isToday = choice.day === undefined
  const [answer, setAnswer] = useState(() => (isToday ? undefined : shownBelow(choice, offsetDay)))
  const answered = answer?.choice === choice ? answer : undefined

  const loadingDay = useJitteredClock(now => getStartOfTheDayTimestamp(now * 1000))
  const loadedOn = isToday ? loadingDay : undefined
  // biome-ignore lint/correctness/useExhaustiveDependencies: today is loaded again when it is another day
  useEffect(() => {
    if (answered?.rows) return
    let isWanted = true
    void load(choice).then(answer => {
      if (!isWanted) return
      if (answer.hasFailed) toastStore.getState().showToast(getStorageErrorKey(), 'error')
      setAnswer(answer)
    })
    return () => {
      isWanted = false
    }
  }, [choice, loadedOn])
  // Other screens need the new day's programmes too, whichever day is looked at here.
  // biome-ignore lint/correctness/useExhaustiveDependencies: see above
  useEffect(() => void refreshTodaysGuide(), [loadingDay])

  const epgTv = useEpgStore(state => state.epgTv)
  const loaded = answered !== undefined || (isToday && epgTv.length > 0)

  // A guide that comes back may have been covered by another one.
  const isCovered = useIsCovered()
  useEffect(() => {
    if (loaded && !isCovered) epgStore.setState({ epgOffSetDay: offsetDay })
  }, [loaded, isCovered, offsetDay])
  useEffect(() => () => epgStore.setState({ epgOffSetDay: 0 }), [])

  return {
    guide: isToday ? epgTv : (answered?.rows ?? NO_ROWS),
    loaded,
    hasFailed: answered?.hasFailed === true,
    today,
    selectedDate,
    offsetDay,
  }
}

/** What the guide has loaded from which the page was opened. */
function shownBelow(choice: ChosenDay, offsetDay: number): Answer | undefined {
  const { epgOffSetDay, epgTvExtra: rows } = epgStore.getState()
  return epgOffSetDay === offsetDay ? { choice, rows, hasFailed: false } : undefined
}

async function load(choice: ChosenDay): Promise<Answer> {
  if (choice.day === undefined) return { choice, hasFailed: !(await refreshTodaysGuide()) }
  const isComplete = await getEpgDataOtherDate(calculateDayOffset(choice.day))
  return { choice, rows: epgStore.getState().epgTvExtra, hasFailed: !isComplete }
}
