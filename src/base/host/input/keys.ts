// Reports key presses of keyboards and remote controls, but not shortcuts (see shortcuts.ts).

import { createListeners } from '../listeners'
import { pageGlobal, platformName } from '../page'
import { testSwitch } from '../testSwitch'
import { registerRemoteKeys } from '../tizen'
import { keyName } from './keyNames'
import { doesTelevisionHandleBack, setTelevisionHandlesBack } from './televisionHandlesBack'

export type KeyPress = {
  /** "up", "select", "back", "playPause"...; characters are their own names. */
  name: string
  phase: 'down' | 'repeat' | 'longPress' | 'up'
  event?: KeyboardEvent
  /** An estimate of how long the press had to wait for a busy page, in milliseconds. */
  delay?: number
}

export const LONG_PRESS_MS = 500

type HeldKey = {
  name: string
  /** The time stamp of the key's first event, whose clock may differ from that of the page. */
  pressedAt: number
  lastSeen: number
  /** Reports the long press. */
  timer: ReturnType<typeof setTimeout> | undefined
}

const held = new Map<string, HeldKey>()

// Captured, because dialogs stop the propagation of their key events.
const listeners = createListeners<[KeyPress]>(page => {
  registerRemoteKeys()
  page.addEventListener('keydown', keyDown, true)
  page.addEventListener('keyup', event => release(idOf(event), event), true)
  page.addEventListener('blur', () => {
    for (const id of [...held.keys()]) release(id)
  })
})

export const onKey = listeners.add

const controls = testSwitch('keys', {
  /** Repeats that arrive later than this are skipped, because the focus would move on after the key was released. */
  maxDelayMs: 200,
  /** Simulates a key that the test's keyboard doesn't have. */
  press(name: string) {
    listeners.emit({ name, phase: 'down' })
    listeners.emit({ name, phase: 'up' })
  },
})

let backspaceCaptures = 0

/** Prevents the key "backspace" from being reported as "back" until the returned function is called. */
export function captureBackspace(): () => void {
  let isActive = true
  backspaceCaptures++
  return () => {
    if (isActive) backspaceCaptures--
    isActive = false
  }
}

/** The text field that has the browser's focus. */
export function focusedTextField(): Element | undefined {
  const focused = (pageGlobal('document') as Document | undefined)?.activeElement
  return focused?.matches(':read-write') ? focused : undefined
}

// Identifies a held key by its `code`, because Shift may change its character. A remote control's keys may have no
// `code`.
const idOf = ({ code, keyCode, key }: KeyboardEvent) => code || String(keyCode || key)

/** AltGr doesn't make a shortcut: it types characters, although Windows reports it as Ctrl and Alt. */
export const isShortcut = (event: KeyboardEvent) =>
  (event.ctrlKey || event.altKey || event.metaKey) && !event.getModifierState('AltGraph')

const REMEMBERED_KEYS = 50
const delays: number[] = []

const newestDelay = () => (delays.at(-1) ?? 0) - Math.min(...delays)

// How late an event arrives, compared with the fastest of the latest ones, because the clock of some devices' keys is
// wrong.
function delayOf({ timeStamp }: KeyboardEvent): number {
  if (!timeStamp) return 0
  delays.push(performance.now() - timeStamp)
  if (delays.length > REMEMBERED_KEYS) delays.shift()
  const delay = newestDelay()
  if (delay > controls.maxDelayMs) setTimeout(forgetOldClock)
  return delay
}

/**
 * Forgets the earlier delays if the newest event still counts as late after the page has caught up, because the clock
 * of the events may have jumped.
 */
function forgetOldClock(): void {
  if (newestDelay() > controls.maxDelayMs) delays.splice(0, delays.length - 1)
}

/** For an unmarked repeat: the least time since the press, and the most since the key's previous event. */
const REPEATS_AFTER_MS = [300, 700] as const

/** Repeats are also recognised by their time, because many televisions don't mark them. */
function isRepeatOf({ pressedAt, lastSeen }: HeldKey, at: number): boolean {
  const [soonest, latest] = REPEATS_AFTER_MS
  return at - pressedAt >= soonest && at - lastSeen <= latest
}

function keyDown(event: KeyboardEvent): void {
  // Dead keys are ignored, because each is only the first half of a letter, such as its accent.
  if (event.isComposing || event.key === 'Dead' || isShortcut(event)) return
  const delay = delayOf(event)
  const id = idOf(event)
  const field = focusedTextField()
  const at = event.timeStamp || performance.now()
  const before = held.get(id)
  const isRepeat = event.repeat || (before !== undefined && isRepeatOf(before, at))
  if (!isRepeat) release(id)
  const name = held.get(id)?.name ?? nameFor(event, field)
  if (!name) return

  const isLeftToTelevision = name === 'back' && doesTelevisionHandleBack()
  setTelevisionHandlesBack(false)
  if (isLeftToTelevision) return

  if (!isRepeat) {
    const timer = setTimeout(() => emitLongPress(key), LONG_PRESS_MS)
    const key: HeldKey = { name, pressedAt: at, lastSeen: at, timer }
    held.set(id, key)
    listeners.emit({ name, phase: 'down', event, delay })
  } else if (before) {
    before.lastSeen = at
    if (delay <= controls.maxDelayMs) listeners.emit({ name, phase: 'repeat', event })
  } // Otherwise the key isn't known to be held, so its repeats are ignored.

  if (name === 'back' || (isRemoteKey(name) && !keepsKeys(field))) event.preventDefault()
}

function nameFor(event: KeyboardEvent, field: Element | undefined): string | undefined {
  const name = keyName(event)
  return name === 'backspace' && !field && !backspaceCaptures ? 'back' : name
}

// Outside text fields, the browser's own handling is prevented for these keys, but not for PageUp and PageDown on the
// web, which scroll the page.
const isRemoteKey = (name: string) => name.length > 1 && !(name.startsWith('channel') && platformName() === 'web')

// A text field handles its keys itself, such as arrows and Enter, unless the press has moved the focus away from it.
const keepsKeys = (field: Element | undefined) => field !== undefined && field === focusedTextField()

function emitLongPress(key: HeldKey): void {
  key.timer = undefined
  listeners.emit({ name: key.name, phase: 'longPress' })
}

function release(id: string, event?: KeyboardEvent): void {
  const key = held.get(id)
  if (!key) return
  clearTimeout(key.timer)
  // A busy page may receive the press and the release of a key together, before the timer for a long press could run.
  if (key.timer && event && event.timeStamp - key.pressedAt >= LONG_PRESS_MS) emitLongPress(key)
  held.delete(id)
  listeners.emit({ name: key.name, phase: 'up', event })
}
