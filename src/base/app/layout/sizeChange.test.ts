import { expect, test } from 'vitest'
import { isTemporaryResize, needsRelayout, phoneLayoutWidth } from './sizeChange'

const size = (text: string) => {
  const [width = 0, height = 0] = text.split('x').map(Number)
  return { width, height }
}

function outcome(isPhone: boolean, isTyping: boolean, previous: string, next: string, screen = '412x915') {
  const [before, now] = [size(previous), size(next)]
  if (isTemporaryResize(before, now, { isPhone, isTyping, screen: size(screen) })) return 'ignored'
  return needsRelayout(before, now, isPhone) ? 're-rendered' : 'adopted'
}

test.each([
  ['rotated', '1280x800', '800x1280', 're-rendered'],
  ['without a system bar', '1280x800', '1300x820', 'adopted'],
  ['in split screen', '1280x800', '1200x800', 're-rendered'],
  ['in portrait and split screen', '800x1280', '400x1280', 're-rendered'],
  ['showing its keyboard', '1000x800', '1000x500', 'ignored', true],
  ['in portrait and showing its keyboard', '800x1280', '800x700', 'ignored', true],
  ['closing the keyboard with which it was rotated', '1280x300', '1280x800', 're-rendered'],
  ['leaving full screen', '800x1280', '800x1200', 're-rendered'],
])('for a tablet that is %s, the change from %s to %s is %s', (_, previous, next, expected, isTyping = false) => {
  expect(outcome(false, isTyping, previous, next)).toBe(expected)
})

test.each([
  ['unfolded', '412x839', '701x817', 're-rendered'],
  ['folded', '701x817', '412x839', 're-rendered'],
  ['in split screen', '412x839', '320x839', 're-rendered'],
  ['in the lower half of a split screen', '412x839', '412x380', 'adopted'],
  ['unfolded and rotated', '701x817', '841x677', 're-rendered'],
  ['rotated to landscape', '412x839', '839x350', 'ignored'],
  ['rotated to portrait after a start in landscape', '839x350', '412x839', 're-rendered'],
  ['unfolded in landscape', '412x839', '841x597', 're-rendered'],
  ['showing its keyboard', '412x839', '412x360', 'ignored', true],
  ["hiding its browser's bars", '412x783', '412x839', 'adopted'],
  ['unfolded and rotated with its keyboard open', '701x817', '841x337', 're-rendered', true, '841x701'],
])(
  'for a phone that is %s, the change from %s to %s is %s',
  (_, previous, next, expected, isTyping = false, screen = undefined) => {
    expect(outcome(true, isTyping, previous, next, screen)).toBe(expected)
  },
)

test.each([
  ['upright', '412x839', 412],
  ['in the lower half of a split screen', '412x380', 412],
  ['unfolded', '701x817', 701],
  ['unfolded and held sideways', '841x673', 673],
])('the layout of a phone that is %s (%s) is scaled to %d pixels', (_, window, width) => {
  expect(phoneLayoutWidth(size(window))).toBe(width)
})
