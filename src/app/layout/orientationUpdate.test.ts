import { expect, test } from 'vitest'
import { computeOrientationUpdate, isRescaledPhone } from './orientationUpdate'

const size = (text: string) => {
  const [width = 0, height = 0] = text.split('x').map(Number)
  return { width, height }
}

test.each([
  ['', '800x800', 'landscape', 'new layout'],
  ['1280x800', '800x1280', 'portrait', 'new layout, flipped'],
  ['1280x800', '1300x820', 'landscape', ''],
  ['1280x800', '1200x800', 'landscape', 'new layout'],
  ['1000x800', '1000x500', 'landscape', 'keyboard'],
  ['800x1280', '800x700', 'landscape', 'keyboard'],
  ['1280x300', '1280x800', 'landscape', 'new layout'],
  ['800x700', '800x1280', 'portrait', 'new layout, flipped'],
])('from "%s" to %s: %s, %s', (previous, next, orientation, facts) => {
  const update = computeOrientationUpdate(previous ? size(previous) : undefined, size(next))
  const names = [update.isNewLayout && 'new layout', update.isFlipped && 'flipped', update.isKeyboard && 'keyboard']
  expect([update.orientation, names.filter(Boolean).join(', ')]).toEqual([orientation, facts])
})

test.each([
  ['unfolded', '412x839', '701x817', true],
  ['folded', '701x817', '412x839', true],
  ['beside another application', '412x839', '320x839', true],
  ['unfolded, and turned', '701x817', '841x677', false],
  ['turned', '412x839', '839x350', false],
  ['turned upright after a start sideways', '839x350', '412x839', false],
  ['unfolded sideways', '412x839', '841x597', true],
  ['above its keyboard', '412x839', '412x360', false],
])('a phone that is %s has another scale: %s, %s, %s', (_, previous, next, isRescaled) => {
  expect(isRescaledPhone(size(previous), size(next))).toBe(isRescaled)
})
