import { expect, test } from 'vitest'
import { isTemporaryResize, needsRelayout } from './sizeChange'

const size = (text: string) => {
  const [width = 0, height = 0] = text.split('x').map(Number)
  return { width, height }
}

function outcome(isPhone: boolean, isTyping: boolean, previous: string, next: string) {
  const [before, now] = [size(previous), size(next)]
  if (isTemporaryResize(before, now, { isPhone, isTyping })) return 'left'
  return needsRelayout(before, now, isPhone) ? 'drawn for' : 'taken'
}

test.each([
  ['turned', '1280x800', '800x1280', 'drawn for'],
  ['without a bar of its system', '1280x800', '1300x820', 'taken'],
  ['beside another application', '1280x800', '1200x800', 'drawn for'],
  ['upright beside another application', '800x1280', '400x1280', 'drawn for'],
  ['above its keyboard', '1000x800', '1000x500', 'left', true],
  ['upright above its keyboard', '800x1280', '800x700', 'left', true],
  ['rid of the keyboard above which it was turned', '1280x300', '1280x800', 'drawn for'],
  ['back from a film in full screen', '800x1280', '800x1200', 'drawn for'],
])('the size of a tablet that is %s: %s, %s is %s', (_, previous, next, expected, isTyping = false) => {
  expect(outcome(false, isTyping, previous, next)).toBe(expected)
})

test.each([
  ['unfolded', '412x839', '701x817', 'drawn for'],
  ['folded', '701x817', '412x839', 'drawn for'],
  ['beside another application', '412x839', '320x839', 'drawn for'],
  ['unfolded, and turned', '701x817', '841x677', 'left'],
  ['turned', '412x839', '839x350', 'left'],
  ['turned upright after a start sideways', '839x350', '412x839', 'drawn for'],
  ['unfolded sideways', '412x839', '841x597', 'drawn for'],
  ['above its keyboard', '412x839', '412x360', 'left', true],
  ["without its browser's bars", '412x783', '412x839', 'taken'],
])('the size of a phone that is %s: %s, %s is %s', (_, previous, next, expected, isTyping = false) => {
  expect(outcome(true, isTyping, previous, next)).toBe(expected)
})
