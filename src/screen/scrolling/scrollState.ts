// How far the screen in front is scrolled, for menus and bars that follow it.
import { useSyncExternalStore } from 'react'
import { type ScrollDirection, scrollTracker } from '../../app/routes/scrollTracker'

/** On a television, each row that the focus goes down counts as that much scrolling. */
const ROW_SCROLL = 100

export const reportFocusedRow = (row: number): void => scrollTracker.report(row * ROW_SCROLL)

export const useScrollDirection = (): ScrollDirection =>
  useSyncExternalStore(scrollTracker.addListener, scrollTracker.getDirection)

export const useScrollAtTop = (): boolean =>
  useSyncExternalStore(scrollTracker.addAtTopListener, scrollTracker.getAtTop)
