import { expect, test } from 'vitest'
import { flatScrimColor, type GradientType, gradientColor } from './types'

const colors = { hero: '#111111', inlineHero: '#222222', details: '#333333', player: '' }

test.each<[GradientType, { inline?: boolean; override?: string; page?: string }, string]>([
  ['hero-compact-media', {}, '#111111'],
  ['hero-compact-media', { inline: true }, '#222222'],
  ['hero-compact-media', { inline: true, override: '#abcdef' }, '#abcdef'],
  ['details-standard', { inline: true, page: '#f7f4ee' }, '#333333'],
  ['player-standard', {}, ''],
  ['profiles', {}, '#000000'],
  ['profiles', { page: '#f7f4ee' }, '#f7f4ee'],
])('the gradient "%s" with %o has the colour "%s"', (type, options, color) => {
  expect(gradientColor(type, colors, options)).toBe(color)
})

test('the gradient over a video stays dark in a light theme', () => {
  expect(gradientColor('player-standard', {}, { page: '#f7f4ee' })).toBe('#000000')
})

test.each([
  ['#0A141E', 'rgba(10, 20, 30, 0.45)'],
  ['0a141e', 'rgba(10, 20, 30, 0.45)'],
  ['#f7f4ee', 'rgba(247, 244, 238, 0.8)'],
  ['#FFF', '#FFF'],
  ['rgba(0, 0, 0, 0.7)', 'rgba(0, 0, 0, 0.7)'],
  ['', ''],
])('the flat scrim of "%s" is "%s"', (color, scrim) => {
  expect(flatScrimColor(color)).toBe(scrim)
})
