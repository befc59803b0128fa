// The day that a guide shows, of those that it offers.
import { useMemo } from 'react'
import { usePageState } from '../../app/routes/usePageState'
import { useAppStore } from '../../app/stores/appStore'
import { generateDateRange } from './guideDays'
import { type ChosenDay, useGuide } from './useGuide'

/** `count`: how many days the viewer has chosen. */
type Choice = ChosenDay & { count: number }

export function useGuideDay() {
  const [choice, setChoice] = usePageState((): Choice => ({ count: 0 }), 'day')
  const { today, hasFailed, ...guide } = useGuide(choice)
  const { selectedDate, offsetDay } = guide
  const retention = useAppStore(state => Number(state.application.settings?.epg_rentention ?? 1))
  // At midnight tomorrow becomes today, and the oldest day is no longer kept.
  if (choice.day !== undefined && (offsetDay === 0 || offsetDay <= -retention)) setChoice({ count: choice.count })
  return {
    ...guide,
    dates: useMemo(() => generateDateRange(retention, today), [retention, today]),
    /** Changes when the viewer chooses another day, and not at midnight. */
    dayChoice: choice.count,
    /** The day that is shown is loaded again only if that has failed. */
    onSelectDate(date: string) {
      const day = new Date(date).getTime()
      if (day === selectedDate && !hasFailed) return
      setChoice({ day: day === today ? undefined : day, count: choice.count + 1 })
    },
  }
}
