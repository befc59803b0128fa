import { expect, test } from 'vitest'
import { nearestInDirection, type Rect } from './nearest'

const box = (left: number, top: number, width: number, height: number): Rect => ({
  left,
  top,
  right: left + width,
  bottom: top + height,
})

const middle = box(400, 400, 100, 100)

test.each([
  [
    'an element straight ahead wins over a nearer one beside the path',
    'down',
    'ahead',
    { ahead: box(400, 900, 100, 100), beside: box(520, 510, 100, 100) },
  ],
  [
    'the nearer of two elements straight ahead wins',
    'up',
    'near',
    { far: box(400, 0, 100, 100), near: box(440, 250, 100, 100) },
  ],
  [
    'a wide element is reached before a small one behind it',
    'up',
    'wide',
    { wide: box(0, 200, 2000, 80), small: box(430, 20, 40, 40) },
  ],
  ['down leads to another column if nothing lies ahead', 'down', 'beside', { beside: box(900, 600, 100, 100) }],
  ['right never jumps to another row', 'right', undefined, { below: box(600, 600, 100, 100) }],
  [
    'elements behind or below are ignored',
    'right',
    undefined,
    { behind: box(0, 400, 100, 100), under: box(400, 600, 100, 100) },
  ],
  ['an element that touches the first one is reached', 'right', 'touching', { touching: box(500, 400, 100, 100) }],
] as const)('%s', (_, direction, expected, rects) => {
  const candidates = Object.entries(rects).map(([name, rect]) => ({ name, rect }))
  expect(nearestInDirection(middle, direction, candidates)?.name).toBe(expected)
})
