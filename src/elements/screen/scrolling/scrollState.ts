// The scroll position of the page in front, for menus and bars that react to it.
import { useSyncExternalStore } from 'react'
import { type ScrollDirection, scrollTracker } from '../../../base/app/routes/scrollTracker'

/** On a television, each row that the focus moves down counts as this much scrolling. */
const ROW_SCROLL = 100

export const reportFocusedRow = (row: number): void => scrollTracker.report(row * ROW_SCROLL)

export const useScrollDirection = (): ScrollDirection =>
  useSyncExternalStore(scrollTracker.addListener, scrollTracker.getDirection)

export const useScrollAtTop = (): boolean =>
  useSyncExternalStore(scrollTracker.addAtTopListener, scrollTracker.getAtTop)
