import { beforeAll, beforeEach, expect, test, vi } from 'vitest'
import { LONG_PRESS_MS } from '../../host/input/keys'
import type { Target } from '../nodes'
import { addUnfocusable, startPointer } from './pointer'

vi.mock('./touch', () => ({ startTouch: () => {}, showFocus: () => {} }))

class Tile {
  isConnected = true
  closest = (selector: string) => (selector.includes('.pressable') ? this : null)
  matches = () => false
}
const tile = new Tile()
const target = { element: tile, onPress: vi.fn(), onLongPress: vi.fn() } as unknown as Target

const tell = (name: string, timeStamp: number, more: object = {}) =>
  document.dispatchEvent(
    Object.defineProperties(
      new Event(name),
      Object.fromEntries(Object.entries({ target: tile, timeStamp, ...more }).map(([key, value]) => [key, { value }])),
    ),
  )

beforeAll(() => {
  vi.useFakeTimers()
  vi.stubGlobal('document', new EventTarget())
  vi.stubGlobal('window', { setTimeout })
  vi.stubGlobal('Element', Tile)
  vi.stubGlobal('MouseEvent', Event)
  addUnfocusable(target)
  startPointer()
})
beforeEach(() => void vi.clearAllMocks())

test.each([
  ['a finger that stops a rolling list', 'touch', 1016, 0],
  ['a finger on a list at rest', 'touch', 1400, 1],
  ['a mouse after its wheel', 'mouse', 1016, 1],
  ['the right button', 'mouse', 1400, 0, { button: 2 }],
  ['a Mac with one button', 'mouse', 1400, 0, { ctrlKey: true }],
])('%s is held', (_, pointerType, timeStamp, longPresses, which?: object) => {
  tell('scroll', 1000)
  tell('pointerdown', timeStamp, { pointerType, clientX: 0, clientY: 0, button: 0, ...which })
  vi.advanceTimersByTime(LONG_PRESS_MS)
  expect(target.onLongPress).toHaveBeenCalledTimes(longPresses)
  tell('pointerup', timeStamp + LONG_PRESS_MS)
  tell('click', timeStamp + LONG_PRESS_MS, { detail: 1 })
})

test.each([
  ['is held', 0, 1, 0],
  ['is dragged', 80, 0, 1],
])('what %s while the page is busy is judged by the clock of the mouse', (_, movedBy, longPresses, presses) => {
  tell('pointerdown', 2000, { pointerType: 'mouse', clientX: 0, clientY: 0, button: 0 })
  tell('pointermove', 2100, { clientX: movedBy, clientY: 0 })
  tell('pointerup', 2000 + LONG_PRESS_MS)
  tell('click', 2000 + LONG_PRESS_MS, { detail: 1 })
  vi.advanceTimersByTime(LONG_PRESS_MS)
  expect(target.onLongPress).toHaveBeenCalledTimes(longPresses)
  expect(target.onPress).toHaveBeenCalledTimes(presses)
})

type Gesture = {
  at: number
  to?: number
  heldMs?: number
  end?: string
  click?: boolean
  late?: boolean
  scrolls?: boolean
}
const drag = { at: 100_000, to: 80 }
const tap = { at: 100_400 }

test.each<[string, Gesture[], number]>([
  ['a tap that is swallowed after a drag', [drag, tap], 1],
  ['a tap that is not', [drag, { ...tap, click: true }], 1],
  ['a tap whose click comes late', [drag, { ...tap, late: true }], 1],
  ['a tap that stops a page', [drag, { ...tap, scrolls: true }], 0],
  ['another drag', [drag, { ...tap, to: 80 }], 0],
  ['a finger that rests', [drag, { ...tap, heldMs: LONG_PRESS_MS }], 0],
  ['a tap after scrolling', [{ ...drag, end: 'pointercancel' }, tap], 0],
  ['a tap much later', [drag, { at: 110_000 }], 0],
])('%s', (_, gestures, clicks) => {
  const clicked = vi.fn()
  document.addEventListener('click', clicked)
  const finger = new EventTarget()
  finger.addEventListener('click', () => tell('click', 0, { detail: 1 }))
  for (const { at, to = 0, heldMs = 80, end = 'pointerup', click, late, scrolls } of gestures) {
    if (scrolls) tell('scroll', at - 16)
    tell('pointerdown', at, { pointerType: 'touch', clientX: 0, clientY: 0, button: 0 })
    tell('pointermove', at + 40, { clientX: to, clientY: 0 })
    // Back to where it began, which makes no tap of it.
    tell(end, at + heldMs, { target: finger, clientX: 0, clientY: 0 })
    if (click) tell('click', at + heldMs, { detail: 1 })
    vi.advanceTimersByTime(200)
    if (late) tell('click', at + heldMs + 200, { detail: 1 })
  }
  document.removeEventListener('click', clicked)
  expect(clicked).toHaveBeenCalledTimes(clicks)
})

test('the second half of a double tap presses nothing in place of what the first has taken away', () => {
  const row = new Tile()
  const removed = vi.fn(() => {
    row.isConnected = false
  })
  addUnfocusable({ element: row, onPress: removed } as unknown as Target)
  const click = (at: number, clientX: number, more = {}) =>
    tell('click', at, { detail: 1, clientX, clientY: 0, ...more })
  // The page beside a dialog is no control.
  const besideDialog = Object.assign(new Tile(), { closest: () => null })
  click(140_000, 10, { target: besideDialog })
  besideDialog.isConnected = false
  click(140_100, 10)
  click(150_000, 10, { target: row })
  for (const at of [150_100, 150_200]) click(at, 20)
  expect(removed).toHaveBeenCalledOnce()
  expect(target.onPress).not.toHaveBeenCalled()
  // Elsewhere, or later, it is a press of its own.
  click(150_300, 100)
  expect(target.onPress).toHaveBeenCalledOnce()
  click(150_400, 20)
  expect(target.onPress).toHaveBeenCalledTimes(2)
})

let clock = 200_000
test.each([
  ['a double tap', true, 200, 1, 1],
  ['a double tap on what is easily taken back', false, 200, 1, 2],
  ['two taps', true, 500, 1, 2],
  ['a screen reader', true, 200, 0, 2],
])('%s (guarded: %s, %i ms apart)', (_, guarded, gap, detail, presses) => {
  target.guarded = guarded
  clock += 10_000
  tell('click', clock, { detail })
  tell('click', clock + gap, { detail })
  expect(target.onPress).toHaveBeenCalledTimes(presses)
})
