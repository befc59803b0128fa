import { beforeAll, beforeEach, expect, test, vi } from 'vitest'
import { LONG_PRESS_MS } from '../../../base/host/input/keys'
import type { Target } from '../nodes'
import { addPressOnlyTarget, startPointerInput } from './pointer'

vi.mock('./touch', () => ({ hideFocusOnTouch: () => {}, showFocus: () => {} }))

class Tile {
  isConnected = true
  closest = (selector: string) => (selector.includes('.pressable') ? this : null)
  matches = () => false
}
const tile = new Tile()
const target = { element: tile, onPress: vi.fn(), onLongPress: vi.fn() } as unknown as Target

const dispatch = (name: string, timeStamp: number, more: object = {}) =>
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
  addPressOnlyTarget(target)
  startPointerInput()
})
beforeEach(() => void vi.clearAllMocks())

test.each([
  ['a finger that stops a scrolling list makes no long press', 'touch', 1016, 0],
  ['a finger that is held on a list at rest makes a long press', 'touch', 1400, 1],
  ['a mouse that is held right after its wheel has scrolled makes a long press', 'mouse', 1016, 1],
  ['the right mouse button makes no long press', 'mouse', 1400, 0, { button: 2 }],
  ['the mouse button makes no long press while Ctrl is held, as on a Mac', 'mouse', 1400, 0, { ctrlKey: true }],
])('%s', (_, pointerType, timeStamp, longPresses, which?: object) => {
  dispatch('scroll', 1000)
  dispatch('pointerdown', timeStamp, { pointerType, clientX: 0, clientY: 0, button: 0, ...which })
  vi.advanceTimersByTime(LONG_PRESS_MS)
  expect(target.onLongPress).toHaveBeenCalledTimes(longPresses)
  dispatch('pointerup', timeStamp + LONG_PRESS_MS)
  dispatch('click', timeStamp + LONG_PRESS_MS, { detail: 1 })
})

test.each([
  ['is held', 0, 1, 0],
  ['is dragged', 80, 0, 1],
])(
  'a mouse that %s while the page is busy is judged by the time stamps of its events',
  (_, movedBy, longPresses, presses) => {
    dispatch('pointerdown', 2000, { pointerType: 'mouse', clientX: 0, clientY: 0, button: 0 })
    dispatch('pointermove', 2100, { clientX: movedBy, clientY: 0 })
    dispatch('pointerup', 2000 + LONG_PRESS_MS)
    dispatch('click', 2000 + LONG_PRESS_MS, { detail: 1 })
    vi.advanceTimersByTime(LONG_PRESS_MS)
    expect(target.onLongPress).toHaveBeenCalledTimes(longPresses)
    expect(target.onPress).toHaveBeenCalledTimes(presses)
  },
)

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
  ['a tap after a drag gets a click if the browser swallows it', [drag, tap], 1],
  ['a tap after a drag gets no second click if the browser sends one', [drag, { ...tap, click: true }], 1],
  ['a tap after a drag gets no second click if the browser sends one late', [drag, { ...tap, late: true }], 1],
  ['a tap that stops a scrolling page gets no click', [drag, { ...tap, scrolls: true }], 0],
  ['a second drag gets no click', [drag, { ...tap, to: 80 }], 0],
  ['a long press after a drag gets no click', [drag, { ...tap, heldMs: LONG_PRESS_MS }], 0],
  ['a tap after scrolling gets no click besides that of the browser', [{ ...drag, end: 'pointercancel' }, tap], 0],
  ['a tap long after a drag gets no click besides that of the browser', [drag, { at: 110_000 }], 0],
])('%s', (_, gestures, clicks) => {
  const clicked = vi.fn()
  document.addEventListener('click', clicked)
  const finger = new EventTarget()
  finger.addEventListener('click', () => dispatch('click', 0, { detail: 1 }))
  for (const { at, to = 0, heldMs = 80, end = 'pointerup', click, late, scrolls } of gestures) {
    if (scrolls) dispatch('scroll', at - 16)
    dispatch('pointerdown', at, { pointerType: 'touch', clientX: 0, clientY: 0, button: 0 })
    dispatch('pointermove', at + 40, { clientX: to, clientY: 0 })
    // A drag also ends where it began, which doesn't make it a tap.
    dispatch(end, at + heldMs, { target: finger, clientX: 0, clientY: 0 })
    if (click) dispatch('click', at + heldMs, { detail: 1 })
    vi.advanceTimersByTime(200)
    if (late) dispatch('click', at + heldMs + 200, { detail: 1 })
  }
  document.removeEventListener('click', clicked)
  expect(clicked).toHaveBeenCalledTimes(clicks)
})

test("the second half of a double tap doesn't press what has replaced the element that the first half removed", () => {
  const row = new Tile()
  const removed = vi.fn(() => {
    row.isConnected = false
  })
  addPressOnlyTarget({ element: row, onPress: removed } as unknown as Target)
  const click = (at: number, clientX: number, more = {}) =>
    dispatch('click', at, { detail: 1, clientX, clientY: 0, ...more })
  // A click on the page beside a dialog hits no control, but closes the dialog.
  const besideDialog = Object.assign(new Tile(), { closest: () => null })
  click(140_000, 10, { target: besideDialog })
  besideDialog.isConnected = false
  click(140_100, 10)
  click(150_000, 10, { target: row })
  for (const at of [150_100, 150_200]) click(at, 20)
  expect(removed).toHaveBeenCalledOnce()
  expect(target.onPress).not.toHaveBeenCalled()
  // A click elsewhere is a press of its own, and ends the double tap.
  click(150_300, 100)
  expect(target.onPress).toHaveBeenCalledOnce()
  click(150_400, 20)
  expect(target.onPress).toHaveBeenCalledTimes(2)
})

test('the second half of a double tap presses nothing in the dialog that the first half has opened', () => {
  const dialog = {}
  const option = Object.assign(new Tile(), {
    closest: (selector: string) => (selector === '.overlay' ? dialog : tile.closest(selector) && option),
  })
  const onPress = vi.fn()
  addPressOnlyTarget({ element: option, onPress } as unknown as Target)
  const click = (at: number, more = {}) => dispatch('click', at, { detail: 1, clientX: 0, clientY: 0, ...more })
  click(160_000)
  for (const at of [160_200, 160_400]) click(at, { target: option })
  expect(onPress).not.toHaveBeenCalled()
  click(160_800, { target: option })
  expect(onPress).toHaveBeenCalledOnce()
})

let clock = 200_000
test.each([
  ['a double tap presses a guarded control once', true, 200, 1, 1],
  ['a double tap presses any other control twice', false, 200, 1, 2],
  ['two separate taps press a guarded control twice', true, 500, 1, 2],
  ['two clicks of a screen reader press a guarded control twice', true, 200, 0, 2],
])('%s', (_, guarded, gap, detail, presses) => {
  target.guarded = guarded
  clock += 10_000
  dispatch('click', clock, { detail })
  dispatch('click', clock + gap, { detail })
  expect(target.onPress).toHaveBeenCalledTimes(presses)
})
