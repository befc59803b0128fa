// Reports to the operator how long a player was open, except for short stays.
import { useCallback } from 'react'
import { findContentAdapter } from '../../../base/app/items/contentAdapters'
import { useFocusEffect } from '../../../base/app/routes/page'
import { measureDwellTime } from './measureDwellTime'
import { Reporting } from './Reporting'

const DEFAULT_MINIMUM_SECONDS = 360

/** `type`: a content type, or "CatchupTV". */
export function useReporting({ type }: { type: string }): void {
  useFocusEffect(useCallback(() => measureDwellTime(duration => reportDwellTime(type, duration)), [type]))
}

export function reportDwellTime(type: string, duration: number): void {
  const config = findContentAdapter(type)?.uiConfig
  if (duration <= (config?.reportingMinDuration ?? DEFAULT_MINIMUM_SECONDS)) return
  const pageType = type === 'CatchupTV' ? 'CatchupTV Player' : (config?.reportingPageType ?? type)
  Reporting.sendReport('page', { pageType, duration })
}
