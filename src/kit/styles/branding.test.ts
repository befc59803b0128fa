import { expect, test, vi } from 'vitest'

vi.mock('../../base/app/deployment/globals', async original => ({
  ...(await original<typeof import('../../base/app/deployment/globals')>()),
  addresses: () => ({ contentCdn: 'https://content.test/' }),
}))

import { resolveAppBackground, resolveBrandingLogoUrl, resolveScreenDesign } from './branding'

const ofKids = { background_color1_kids: 'pink', background_color2_kids: 'lime' }
const gradient = (color1: string, color2: string) => ({ kind: 'gradient', color1, color2 })
const image = (uri: string) => ({ kind: 'image', uri })
const onPhone = true
const forKids = true

test.each([
  ['an image for children wins over colours', { landscape_kids: 'k.jpg' }, ofKids, forKids, !onPhone, image('k.jpg')],
  [
    'an image for the other orientation is ignored',
    { landscape_kids: 'k.jpg' },
    ofKids,
    forKids,
    onPhone,
    gradient('pink', 'lime'),
  ],
  [
    'a single colour for children is ignored',
    { portrait: 'p.jpg' },
    { background_color1_kids: 'pink' },
    forKids,
    onPhone,
    image('p.jpg'),
  ],
  [
    'an adult ignores what is set for children',
    { landscape_kids: 'k.jpg' },
    ofKids,
    !forKids,
    !onPhone,
    gradient('', ''),
  ],
  ['without any setting the gradient is empty', undefined, undefined, !forKids, !onPhone, gradient('', '')],
  [
    'a missing colour is replaced by the other one',
    undefined,
    { background_color2: 'red' },
    !forKids,
    !onPhone,
    gradient('red', 'red'),
  ],
])('application background: %s', (_, images, colors, isForKids, phone, background) => {
  expect(resolveAppBackground(images, colors, isForKids, phone)).toEqual(background)
})

test.each([
  [{ background_image_landscape: '//bg/home.jpg' }, image('https://content.test/bg/home.jpg')],
  [{ background_image_landscape: 'http://other.test/home.jpg' }, image('http://other.test/home.jpg')],
  [{ background_image_landscape: '//content.test/home.jpg' }, image('//content.test/home.jpg')],
  [{ background_image_portrait: 'p.jpg', gradient_color1: '', gradient_color2: 'red' }, gradient('red', 'red')],
  [{ gradient_color1: 'red', gradient_color2: 'blue' }, gradient('red', 'blue')],
  [{ gradient_color1: '' }, undefined],
  [undefined, undefined],
])('a screen with the design %o shows %o', (design, background) => {
  expect(resolveScreenDesign(design, !onPhone)).toEqual(background)
})

test('an empty logo for children counts as missing', () => {
  expect(resolveBrandingLogoUrl({ logo: 'l.svg', logo_kids: '' }, forKids)).toBe('l.svg')
  expect(resolveBrandingLogoUrl({ logo: 'l.svg', logo_kids: 'k.svg' }, forKids)).toBe('k.svg')
  expect(resolveBrandingLogoUrl(undefined, !forKids)).toBe('')
})
