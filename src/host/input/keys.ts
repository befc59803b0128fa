// The one source of key presses, from keyboards and remote controls alike.

import { createListeners } from '../listeners'
import { pageGlobal, platformName } from '../page'
import { testSwitch } from '../testSwitch'
import { registerRemoteKeys } from '../tizen'
import { keyName } from './keyNames'
import { isBackKeyReleased, releaseBackKey } from './releasedBackKey'

export type KeyPress = {
  /** "up", "select", "back", "playPause"...; characters are their own names. */
  name: string
  phase: 'down' | 'repeat' | 'longPress' | 'up'
  event?: KeyboardEvent
  /** How long it waited until the page had time for it, in milliseconds. */
  delay?: number
}

export const LONG_PRESS_MS = 500

type HeldKey = {
  name: string
  /** By the clock of the keys. */
  since: number
  lastSeen: number
  /** Until its long press is told. */
  timer: ReturnType<typeof setTimeout> | undefined
}

const held = new Map<string, HeldKey>()

// Heard on the way down to the element: text fields of the toolkit keep their key events to themselves.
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
  /** A slow television gets on with its newest key. What it is behind with would run on after the key was let go. */
  maxDelayMs: 200,
  /** For keys that the test's keyboard doesn't have. */
  press(name: string) {
    listeners.emit({ name, phase: 'down' })
    listeners.emit({ name, phase: 'up' })
  },
})

let textHolds = 0

/** Until the returned function is called, Backspace belongs to a text: an on-screen keyboard is open. */
export function captureBackspace(): () => void {
  let holds = true
  textHolds++
  return () => {
    if (holds) textHolds--
    holds = false
  }
}

/** The field of the page that takes what is typed. */
export function focusedTextField(): Element | undefined {
  const focused = (pageGlobal('document') as Document | undefined)?.activeElement
  return focused?.matches(':read-write') ? focused : undefined
}

// The character of a key may change while it is held (Shift), its place on the keyboard doesn't. Remote keys have none.
const idOf = ({ code, keyCode, key }: KeyboardEvent) => code || String(keyCode || key)

/** Ctrl, Alt and Meta make a shortcut of the browser; AltGr reports itself as Ctrl and Alt, and types characters. */
export const isShortcut = (event: KeyboardEvent) =>
  (event.ctrlKey || event.altKey || event.metaKey) && !event.getModifierState('AltGraph')

const REMEMBERED_KEYS = 50
const delays: number[] = []

const newestDelay = () => (delays.at(-1) ?? 0) - Math.min(...delays)

// The clock of some devices' keys is off by seconds or years, so the promptest of the newest keys counts as in time. Those
// that the shell of a television hands on may have no time at all.
function delayOf({ timeStamp }: KeyboardEvent): number {
  if (!timeStamp) return 0
  delays.push(performance.now() - timeStamp)
  if (delays.length > REMEMBERED_KEYS) delays.shift()
  const delay = newestDelay()
  if (delay > controls.maxDelayMs) setTimeout(forgetOldClock)
  return delay
}

/** A page that has time again is behind with no key. If the newest still counts as late, their clock has jumped. */
function forgetOldClock(): void {
  if (newestDelay() > controls.maxDelayMs) delays.splice(0, delays.length - 1)
}

/** A key that is held comes again after this time, and then faster. */
const REPEATS_AFTER_MS = [300, 700] as const

/** Many televisions don't mark the repeated keys. What comes sooner or later than those has lost the end of its press. */
function isHeldOn({ since, lastSeen }: HeldKey, at: number): boolean {
  const [soonest, latest] = REPEATS_AFTER_MS
  return at - since >= soonest && at - lastSeen <= latest
}

function keyDown(event: KeyboardEvent): void {
  // A dead key is the first half of a letter.
  if (event.isComposing || event.key === 'Dead' || isShortcut(event)) return
  const delay = delayOf(event)
  const id = idOf(event)
  const field = focusedTextField()
  const at = event.timeStamp || performance.now()
  const before = held.get(id)
  const isRepeat = event.repeat || (before !== undefined && isHeldOn(before, at))
  if (!isRepeat) release(id)
  const name = held.get(id)?.name ?? nameOf(event, field)
  if (!name) return

  const isGiven = name === 'back' && isBackKeyReleased()
  releaseBackKey(false)
  if (isGiven) return

  if (!isRepeat) {
    const timer = setTimeout(() => tellLongPress(key), LONG_PRESS_MS)
    const key: HeldKey = { name, since: at, lastSeen: at, timer }
    held.set(id, key)
    listeners.emit({ name, phase: 'down', event, delay })
  } else if (before) {
    before.lastSeen = at
    if (delay <= controls.maxDelayMs) listeners.emit({ name, phase: 'repeat', event })
  } // else it is held since before the page had the keyboard: no press of ours

  if (name === 'back' || (isRemoteKey(name) && !keepsKeys(field))) event.preventDefault()
}

function nameOf(event: KeyboardEvent, field: Element | undefined): string | undefined {
  const name = keyName(event)
  return name === 'backspace' && !field && !textHolds ? 'back' : name
}

// Characters are left to the browser. So are the keys that change the channel where they also scroll a web page.
const isRemoteKey = (name: string) => name.length > 1 && !(name.startsWith('channel') && platformName() === 'web')

// A text field moves its cursor and breaks its lines by itself, unless the press has led the focus away from it.
const keepsKeys = (field: Element | undefined) => field !== undefined && field === focusedTextField()

function tellLongPress(key: HeldKey): void {
  key.timer = undefined
  listeners.emit({ name: key.name, phase: 'longPress' })
}

function release(id: string, event?: KeyboardEvent): void {
  const key = held.get(id)
  if (!key) return
  clearTimeout(key.timer)
  // A page that was busy has heard of both ends of the press at once.
  if (key.timer && event && event.timeStamp - key.since >= LONG_PRESS_MS) tellLongPress(key)
  held.delete(id)
  listeners.emit({ name: key.name, phase: 'up', event })
}
