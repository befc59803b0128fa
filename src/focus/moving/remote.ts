// Turns keys into what the viewer means by them: arrows move the focus, OK presses what has it. After that the
// application hears of the key.
import { useLayoutEffect, useRef } from 'react'
import { useIsCovered } from '../../app/routes/page'
import { type KeyPress, onKey } from '../../host/input/keys'
import { testSwitch } from '../../host/testSwitch'
import { cancelPendingFocus, getCurrentTarget, msSinceAutoFocus, runUserAction } from '../focus'
import { flushFrameTasks, runInOrder } from '../frame'
import type { Direction, Target } from '../nodes'
import { toRemoteKey } from './computerKeys'
import { moveFocus } from './moves'

export type RemoteEvent = { eventType: string; eventKeyAction: 'down' | 'up' | 'longPress' }

const isDirection = (name: string): name is Direction => ['up', 'down', 'left', 'right'].includes(name)

let lastMove = 0
/** OK counts only on the element that saw it go down: what opens under a press isn't pressed by it too. */
let pressed: { target: Target; isDone: boolean } | undefined

/** For how long a guarded element that has just been given the focus takes no OK: time to see it. */
export const pressGuard = testSwitch('guard', { ms: 600 })

function onKeyPress(given: KeyPress): void {
  const key = toRemoteKey(given)
  const { name, phase } = key
  // Many remotes let go in the moment of the press: that mustn't pull all that follows a move in front of its frame.
  if (isDirection(name) && phase === 'up') {
    runInOrder(() => tell(key))
    return
  }
  flushFrameTasks()
  if (isDirection(name) && (phase === 'down' || phase === 'repeat')) {
    const now = performance.now()
    const gap = phase === 'repeat' ? Math.min(200, now - lastMove) : undefined
    lastMove = now
    runUserAction(() => moveFocus(name, gap), name)
  } else if (name === 'select' && phase !== 'repeat') runUserAction(() => press(phase, key))
  else if (phase === 'down') cancelPendingFocus()
  tell(key)
}

// Who asked first is told first; handlers that a press adds don't hear of it.
function tell({ name, phase }: KeyPress): void {
  if (phase === 'repeat') return
  for (const listener of [...listeners]) listener({ eventType: name, eventKeyAction: phase })
}

// A key that was let go unseen, in another window, has pressed nothing.
function press(phase: 'down' | 'longPress' | 'up', { event, delay = 0 }: KeyPress): void {
  if (phase === 'down') {
    const target = getCurrentTarget()
    // It may have been made before there was anything to see.
    const isUnseen = target?.guarded && Math.max(0, msSinceAutoFocus() - delay) < pressGuard.ms
    pressed = target && !isUnseen ? { target, isDone: false } : undefined
    return
  }
  const { target, isDone = true } = pressed ?? {}
  if (phase === 'up') pressed = undefined
  if (!target || isDone || (phase === 'up' && !event) || target !== getCurrentTarget() || target.disabled) return
  if (phase === 'up') target.onPress?.()
  else if (target.onLongPress && pressed) {
    pressed.isDone = true
    target.onLongPress()
  }
}

/** For what has answered OK as it went down: letting go does nothing more. */
export function endPress(): void {
  pressed = undefined
}

let isStarted = false

/** Starts to answer keys. Calling it again changes nothing. */
export function startRemote(): void {
  if (!isStarted) onKey(onKeyPress)
  isStarted = true
}

const listeners = new Set<(event: RemoteEvent) => void>()

/** Calls the latest handler for each key, unless a page covers the caller. */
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
