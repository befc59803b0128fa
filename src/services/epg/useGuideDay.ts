// The selected day of a guide, and the days that can be selected.
import { useMemo } from 'react'
import { usePageState } from '../../base/app/routes/usePageState'
import { useAppStore } from '../../base/app/stores/appStore'
import { generateDateRange } from './guideDays'
import { type ChosenDay, useGuide } from './useGuide'

/** `count` grows when the viewer selects another day, or the same one again after a failure. */
type Choice = ChosenDay & { count: number }

export function useGuideDay() {
  const [choice, setChoice] = usePageState((): Choice => ({ count: 0 }), 'day')
  const { today, hasFailed, ...guide } = useGuide(choice)
  const { selectedDate, offsetDay } = guide
  const retention = useAppStore(state => Number(state.application.settings?.epg_rentention ?? 1))
  // Switches to today if the selected day has become today or left the retention period.
  if (choice.day !== undefined && (offsetDay === 0 || offsetDay <= -retention)) setChoice({ count: choice.count })
  return {
    ...guide,
    dates: useMemo(() => generateDateRange(retention, today), [retention, today]),
    /** Changes with the viewer's selection, but not at midnight, as `selectedDate` may. */
    dayChoice: choice.count,
    /** A day that is already selected is loaded again after a failure. */
    onSelectDate(date: string) {
      const day = new Date(date).getTime()
      if (day === selectedDate && !hasFailed) return
      setChoice({ day: day === today ? undefined : day, count: choice.count + 1 })
    },
  }
}
