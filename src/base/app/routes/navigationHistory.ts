// Records the last navigation steps for bug reports.
import { serviceTimeMs } from '../clocks/serviceClock'
import type { RouteParams } from './routeTree'

export type NavHistoryEntry = { screen: string; itemId?: string; back?: true; at: number }

const LIMIT = 10
const history: NavHistoryEntry[] = []

function record(entry: NavHistoryEntry): void {
  history.push(entry)
  if (history.length > LIMIT) history.shift()
}

export function recordNavStep(screen: string, params: RouteParams | undefined): void {
  const id = params?.contentId
  const itemId = id === undefined || id === null || id === '' ? undefined : String(id)
  record({ screen, ...(itemId !== undefined && { itemId }), at: serviceTimeMs() })
}

export const recordBackStep = (screen: string): void => record({ screen, back: true, at: serviceTimeMs() })

/** Oldest first. */
export const getNavHistory = (): NavHistoryEntry[] => [...history]

export const clearNavHistory = (): void => void history.splice(0)
