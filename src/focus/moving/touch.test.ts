import { afterAll, expect, test, vi } from 'vitest'
import { keepNextTap } from './touch'

vi.mock('../../host/device', () => ({ deviceInfo: {} }))
vi.mock('../../host/input/keys', () => ({ onKey: () => {} }))
vi.mock('./touch.css', () => ({}))
afterAll(() => void vi.unstubAllGlobals())

type Way = [x: number, y: number][]

/** For each place that the finger comes to, whether the browser is kept from taking the drag for its own. */
function dragOver(touchAction: string, way: Way): boolean[] {
  vi.stubGlobal('getComputedStyle', () => ({ touchAction }))
  const element = new EventTarget()
  keepNextTap(element as HTMLElement)
  const touch = (name: string, [clientX, clientY]: Way[number]) =>
    !element.dispatchEvent(Object.assign(new Event(name, { cancelable: true }), { touches: [{ clientX, clientY }] }))
  touch('touchstart', [100, 100])
  return way.map(place => touch('touchmove', place))
}

test.each<[string, string, Way, boolean[]]>([
  ['a bar that nothing scrolls', 'none', [[101, 100]], [true]],
  [
    'a cover, sideways and then down',
    'pan-y',
    [
      [80, 95],
      [70, 300],
    ],
    [true, true],
  ],
  [
    'a cover, down and then sideways',
    'pan-y',
    [
      [95, 130],
      [300, 130],
    ],
    [false, false],
  ],
  [
    'a cover, before the direction is known',
    'pan-y',
    [
      [100, 103],
      [60, 103],
    ],
    [false, true],
  ],
  ['a cover on a turned page', 'pan-x', [[95, 130]], [true]],
  ['a turned page that scrolls', 'pan-x', [[130, 95]], [false]],
  ['a page that scrolls every way', 'auto', [[150, 100]], [false]],
])('a drag over %s', (_, touchAction, way, held) => {
  expect(dragOver(touchAction, way)).toEqual(held)
})
