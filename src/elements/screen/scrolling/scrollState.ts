// How the page in front has scrolled, for menus and bars that react to it.
import { useSyncExternalStore } from 'react'
import { type ScrollDirection, scrollTracker } from '../../../base/app/routes/scrollTracker'

export const useScrollDirection = (): ScrollDirection =>
  useSyncExternalStore(scrollTracker.addListener, scrollTracker.getDirection)

export const useScrollAtTop = (): boolean =>
  useSyncExternalStore(scrollTracker.addAtTopListener, scrollTracker.getAtTop)
