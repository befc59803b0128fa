// How the page in front has scrolled, for menus and bars that react to it.
import { useSyncExternalStore } from 'react'
import { type ScrollDirection, scrollTracker } from '../../../base/app/routes/scrollTracker'

/** The scroll distance that `reportFocusedRow` reports per row. */
const ROW_SCROLL = 100

export const reportFocusedRow = (row: number): void => scrollTracker.report(row * ROW_SCROLL)

export const useScrollDirection = (): ScrollDirection =>
  useSyncExternalStore(scrollTracker.addListener, scrollTracker.getDirection)

export const useScrollAtTop = (): boolean =>
  useSyncExternalStore(scrollTracker.addAtTopListener, scrollTracker.getAtTop)
