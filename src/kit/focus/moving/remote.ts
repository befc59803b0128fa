// Handles the keys of a remote control: arrows move the focus, OK presses the focused element.
import { useLayoutEffect, useRef } from 'react'
import { awakeTimeMs } from '../../../base/app/clocks/deviceClock'
import { useIsCovered } from '../../../base/app/routes/page'
import { type KeyPress, onKey } from '../../../base/host/input/keys'
import { testSwitch } from '../../../base/host/testSwitch'
import { cancelPendingFocus, getCurrentTarget, msSinceAutoFocus, runUserAction } from '../focus'
import { flushFrameTasks, runAfterPendingTasks } from '../frame'
import type { Direction, Target } from '../nodes'
import { toRemoteKey } from './computerKeys'
import { moveFocus } from './moves'
import { forgetAutomaticChange, REACTION_MS, unnoticedChange } from './unnoticedChange'

export type RemoteEvent = { eventType: string; eventKeyAction: 'down' | 'up' | 'longPress' }

const isDirection = (name: string): name is Direction => ['up', 'down', 'left', 'right'].includes(name)

let lastMove = 0
/** The element that had the focus when OK went down. */
let pressed: { target: Target; at: number; isDone: boolean } | undefined

/** A guarded element ignores OK for this time after the focus has moved there without an arrow key. */
export const pressGuard = testSwitch('guard', { ms: 600 })

function onKeyPress(given: KeyPress): void {
  const key = toRemoteKey(given)
  const { name, phase } = key
  // The release of an arrow doesn't flush the frame tasks: that could delay the frame that shows the new focus.
  if (isDirection(name) && phase === 'up') {
    runAfterPendingTasks(() => notifyListeners(key))
    return
  }
  flushFrameTasks()
  if (isDirection(name) && (phase === 'down' || phase === 'repeat')) {
    const now = awakeTimeMs()
    const repeatGap = phase === 'repeat' ? Math.min(200, now - lastMove) : undefined
    lastMove = now
    forgetAutomaticChange()
    runUserAction(() => moveFocus(name, repeatGap), name)
  } else if (name === 'select' && phase !== 'repeat') runUserAction(() => handleSelect(phase, key))
  else if (phase === 'down') cancelPendingFocus()
  notifyListeners(key)
}

// A listener that another one adds isn't called for the same event.
function notifyListeners({ name, phase }: KeyPress): void {
  if (phase === 'repeat') return
  for (const listener of [...listeners]) listener({ eventType: name, eventKeyAction: phase })
}

// An `up` without an event stands for a release that the page hasn't received, and presses nothing.
function handleSelect(phase: 'down' | 'longPress' | 'up', { event, delay = 0 }: KeyPress): void {
  if (phase === 'down') {
    const target = getCurrentTarget()
    // `delay`: how long the press had to wait for a busy page.
    const isUnseen = target?.guarded && Math.max(0, msSinceAutoFocus() - delay) < pressGuard.ms
    pressed = target && !isUnseen ? { target, at: awakeTimeMs() - delay, isDone: false } : undefined
    return
  }
  const press = pressed
  if (phase === 'up') pressed = undefined
  if (!press || press.isDone || (phase === 'up' && !event)) return
  const { target } = press
  const change = unnoticedChange(press.at, Math.min(REACTION_MS, pressGuard.ms))
  if (change) {
    if (phase === 'up') {
      forgetAutomaticChange()
      change.onPress?.()
    }
    return
  }
  if (target !== getCurrentTarget() || target.disabled) return
  if (phase === 'up') target.onPress?.()
  else if (target.onLongPress) {
    press.isDone = true
    target.onLongPress()
  }
}

/** Makes the release of OK press nothing, for a control that has already reacted to the press. */
export function cancelPress(): void {
  pressed = undefined
}

let isStarted = false

export function startRemoteKeys(): void {
  if (!isStarted) onKey(onKeyPress)
  isStarted = true
}

const listeners = new Set<(event: RemoteEvent) => void>()

/**
 * Calls the latest handler when a key is pressed, held for long or released, but not for the repeats of a held key.
 * While another page covers the caller, the handler isn't called.
 */
export function useTVRemoteHandler(handler: (event: RemoteEvent) => void): void {
  const latest = useRef(handler)
  latest.current = handler
  const isCovered = useIsCovered()
  useLayoutEffect(() => {
    if (isCovered) return
    const listener = (event: RemoteEvent) => latest.current(event)
    listeners.add(listener)
    return () => {
      listeners.delete(listener)
    }
  }, [isCovered])
}
