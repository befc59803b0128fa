// The day that a guide shows, and the loading of its programmes.
import { useEffect, useMemo, useState } from 'react'
import { useMinuteClock } from '../../app/clocks/minuteClock'
import { useCovered } from '../../app/routes/page'
import { useOpenedWith } from '../../app/routes/useOpenedWith'
import { useAppStore } from '../../app/stores/appStore'
import { epgStore, useEpgStore } from '../../app/stores/epgStore'
import { toastStore } from '../../app/stores/toastStore'
import { storageFault } from '../../content/fetchJson'
import { getEpgDataOtherDate, renewTodaysGuide } from '../../content/guide/epgBundles'
import type { EpgChannel } from '../../schemas/epg'
import { calculateDayOffset, generateDateRange, getStartOfTheDayTimestamp } from './guideDays'

/** Each record is one load. Without a day it means today, whichever day that becomes. */
type Choice = {
  day?: number
  /** How many days the viewer has chosen. */
  count: number
}
type Answer = { choice: Choice; rows?: EpgChannel[]; hasFailed: boolean }

const NO_ROWS: EpgChannel[] = []

export function useGuideDay() {
  const today = useMinuteClock(now => getStartOfTheDayTimestamp(now * 1000))
  const retention = useAppStore(state => Number(state.application.settings?.epg_rentention ?? 1))
  const dates = useMemo(() => generateDateRange(retention, today), [retention, today])
  const [choice, setChoice] = useOpenedWith((): Choice => ({ count: 0 }), 'day')
  const [answer, setAnswer] = useState<Answer>()
  const selectedDate = choice.day ?? today
  const offsetDay = calculateDayOffset(selectedDate, today)
  // At midnight tomorrow becomes today, and the oldest day is no longer kept.
  if (choice.day !== undefined && (offsetDay === 0 || offsetDay <= -retention)) setChoice({ count: choice.count })

  const isToday = choice.day === undefined
  const loadedOn = isToday ? today : undefined
  // biome-ignore lint/correctness/useExhaustiveDependencies: today is loaded again when it is another day
  useEffect(() => {
    let isWanted = true
    void load(choice).then(answer => {
      if (!isWanted) return
      if (answer.hasFailed) toastStore.getState().showToast(storageFault(), 'error')
      setAnswer(answer)
    })
    return () => {
      isWanted = false
    }
  }, [choice, loadedOn])
  // Other screens need the new day's programmes too, whichever day is looked at here.
  // biome-ignore lint/correctness/useExhaustiveDependencies: see above
  useEffect(() => void renewTodaysGuide(), [today])

  const epgTv = useEpgStore(state => state.epgTv)
  const answered = answer?.choice === choice ? answer : undefined
  const loaded = answered !== undefined || (isToday && epgTv.length > 0)

  // A guide that comes back may have been covered by another one.
  const isCovered = useCovered()
  useEffect(() => {
    if (loaded && !isCovered) epgStore.setState({ epgOffSetDay: offsetDay })
  }, [loaded, isCovered, offsetDay])
  useEffect(() => () => epgStore.setState({ epgOffSetDay: 0 }), [])

  return {
    guide: isToday ? epgTv : (answered?.rows ?? NO_ROWS),
    loaded,
    dates,
    selectedDate,
    offsetDay,
    /** Changes when the viewer chooses another day, and not at midnight. */
    dayChoice: choice.count,
    /** The day that is shown is loaded again only if that has failed. */
    onSelectDate(date: string) {
      const day = new Date(date).getTime()
      if (day === selectedDate && !answered?.hasFailed) return
      setChoice({ day: day === today ? undefined : day, count: choice.count + 1 })
    },
  }
}

async function load(choice: Choice): Promise<Answer> {
  if (choice.day === undefined) return { choice, hasFailed: !(await renewTodaysGuide()) }
  const isComplete = await getEpgDataOtherDate(calculateDayOffset(choice.day))
  return { choice, rows: epgStore.getState().epgTvExtra, hasFailed: !isComplete }
}
