import { expect, test } from 'vitest'
import { createWheelSnapDetector, getDragSnapState } from './snapRules'

type Turn = [down: number, time: number, isAtTop?: boolean]

// biome-ignore format: a table
test.each<[string, Turn[], string | undefined]>([
  ['a nudge down', [[9, 0]], undefined],
  ['small turns down', [[4, 0], [6, 20]], 'collapsed'],
  ['160 up at the top', [[-100, 0], [-60, 150]], 'expanded'],
  ['the same with a rest between', [[-100, 0], [-60, 201]], undefined],
  ['what scrolled the grid does not count', [[-500, 0, false], [-100, 50]], undefined],
  ['what went down before does not count', [[500, 0], [-160, 50]], 'expanded'],
])('the wheel: %s', (_, turns, snap) => {
  const watch = createWheelSnapDetector()
  expect(turns.map(([down, time, isAtTop = true]) => watch(down, time, isAtTop)).at(-1)).toBe(snap)
})

test.each([
  [-49, true, undefined],
  [-50, false, 'collapsed'],
  [50, true, 'expanded'],
  [300, false, undefined],
])('a drag of %d px, at the top: %s', (distance, isAtTop, snap) => {
  expect(getDragSnapState(distance, isAtTop)).toBe(snap)
})
