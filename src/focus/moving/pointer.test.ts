import { beforeAll, beforeEach, expect, test, vi } from 'vitest'
import { LONG_PRESS_MS } from '../../host/input/keys'
import type { Target } from '../nodes'
import { addUnfocusable, startPointer } from './pointer'

vi.mock('./touch', () => ({ followTouch: () => {}, showFocus: () => {} }))

class Tile {
  closest = () => this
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

let clock = 0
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
