import { expect, test } from 'vitest'
import { encodeMenuImageUrl, isSvgUrl } from './images'

test.each([
  ['https://x.test/live radio.SVG?v=2', 'https://x.test/live%20radio.SVG?v=2', true],
  ['https://x.test/live%20radio.svg#one', 'https://x.test/live%20radio.svg#one', false],
  ['https://x.test/100%.png', 'https://x.test/100%25.png', false],
])('the menu image %s is requested as %s', (url, address, isSvg) => {
  expect([encodeMenuImageUrl(url), isSvgUrl(url)]).toEqual([address, isSvg])
})
