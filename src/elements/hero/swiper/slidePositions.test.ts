/*
 * Checks the ring arithmetic behind wrapping, drags, rendered slides and dots.
 */
import { expect, test } from 'vitest'
import { dragSteps, renderedSlideOffsets, slideIndexAt, slideProximity } from './slidePositions'

test('positions wrap around in both directions', () => {
  // In JavaScript, -6 % 5 is -1, so the count is added to get 4.
  expect([-6, -1, 0, 4, 5, 11].map(position => slideIndexAt(position, 5))).toEqual([4, 4, 0, 4, 0, 1])
})

test.each([
  ['a long drag to the left', -200, 0, 1],
  ['a long drag to the right', 200, 0.1, -1],
  ['a short slow drag', -60, -0.1, 0],
  ['a short flick', -30, -0.8, 1],
  ['a long drag that is flicked back', -250, 0.8, 0],
  ['a cancelled drag', 0, 0, 0],
])('%s, of %d px at %d px/ms, moves the ring by %i slides', (_, distance, speed, steps) => {
  // At a width of 400 px, a slow drag needs 140 px. From 0.3 px/ms, only a speed in the drag's
  // direction counts.
  expect(dragSteps(distance, speed, 400)).toBe(steps)
})

test('an animation over several slides keeps those rendered that it passes', () => {
  expect(renderedSlideOffsets(0)).toEqual([-1, 0, 1])
  // The track starts three slides to the right, so the slide at -3 is visible first.
  expect(renderedSlideOffsets(3)).toEqual([-3, -2, -1, 0, 1])
  expect(renderedSlideOffsets(-2)).toEqual([-1, 0, 1, 2])
})

test.each([
  [0.25, [0.75, 0.25, 0]],
  [-0.25, [0.75, 0, 0.25]],
  [2.5, [0.5, 0, 0.5]],
])('at the position %d of a ring, its three slides have the proximities %j', (position, nearness) => {
  // Position 2.5 lies halfway between the last slide and the first.
  expect([0, 1, 2].map(slide => slideProximity(slide, position, 3))).toEqual(nearness)
})
