import { expect, test } from 'vitest'
import { tabBarFrame } from './tabBarFrame'

test.each([
  ['bottom', 0, { bottom: 0, paddingBottom: 34, overflow: 'visible' }],
  ['bottom', 12, { bottom: 46, paddingBottom: 0, overflow: 'hidden' }],
  ['top', 0, { top: 0, paddingTop: 39 }],
  ['top', 12, { top: 46, paddingTop: 5 }],
] as const)('a bar at the %s with a margin of %d keeps its tabs clear of an inset of 34', (role, margin, frame) => {
  const margins = { top: 0, bottom: 0, left: 8, right: 8, [role]: margin }
  expect(tabBarFrame(role, { margins, isFloated: margin > 0 }, 34)).toMatchObject(frame)
})
