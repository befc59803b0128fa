import { expect, test } from 'vitest'
import { createWheelSnapDetector, getDragSnapState } from './snapRules'

type Turn = [down: number, time: number, isAtTop?: boolean]

// biome-ignore format: a table
test.each<[string, Turn[], string | undefined]>([
  ['a single turn of 9 px down is ignored', [[9, 0]], undefined],
  ['small turns down add up and collapse the hero', [[4, 0], [6, 20]], 'collapsed'],
  ['turns of 160 px up expand the hero if the content is at its top', [[-100, 0], [-60, 150]], 'expanded'],
  ['after a pause the sum starts at 0', [[-100, 0], [-60, 201]], undefined],
  ['turns that scroll the content are not counted', [[-500, 0, false], [-100, 50]], undefined],
  ['after a change of direction the sum starts at 0', [[500, 0], [-160, 50]], 'expanded'],
])('the wheel: %s', (_, turns, snap) => {
  const watch = createWheelSnapDetector()
  expect(turns.map(([down, time, isAtTop = true]) => watch(down, time, isAtTop)).at(-1)).toBe(snap)
})

test.each([
  [-49, true, undefined],
  [-50, false, 'collapsed'],
  [50, true, 'expanded'],
  [300, false, undefined],
])('a drag of %d px, with the content at its top: %s, leads to the state %s', (distance, isAtTop, snap) => {
  expect(getDragSnapState(distance, isAtTop)).toBe(snap)
})
