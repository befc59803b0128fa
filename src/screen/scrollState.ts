// How far the screen in front is scrolled, for menus and bars that follow it.
import { useSyncExternalStore } from 'react'
import { type ScrollDirection, scrollTracker } from '../app/scrollTracker'

export const useScrollDirection = (): ScrollDirection =>
  useSyncExternalStore(scrollTracker.addListener, scrollTracker.getDirection)

export const useScrollAtTop = (): boolean =>
  useSyncExternalStore(scrollTracker.addAtTopListener, scrollTracker.getAtTop)
