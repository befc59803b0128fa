// Tells the operator of each longer stay in a player.
import { useCallback } from 'react'
import { findContentAdapter } from '../../app/items/contentAdapters'
import { useFocusEffect } from '../../app/routes/page'
import { measureStay } from '../../diagnostics/service/reports/measureStay'
import { Reporting } from '../../diagnostics/service/reports/Reporting'

const DEFAULT_MINIMUM_SECONDS = 360

/** `type` is any name of a content type, or "CatchupTV". */
export function useReporting({ type }: { type: string }): void {
  useFocusEffect(useCallback(() => measureStay(duration => reportStay(type, duration)), [type]))
}

export function reportStay(type: string, duration: number): void {
  const config = findContentAdapter(type)?.uiConfig
  if (duration <= (config?.reportingMinDuration ?? DEFAULT_MINIMUM_SECONDS)) return
  const pageType = type === 'CatchupTV' ? 'CatchupTV Player' : (config?.reportingPageType ?? type)
  Reporting.sendReport('page', { pageType, duration })
}
