import { expect, test } from 'vitest'
import { appStore } from '../../base/app/stores/appStore'
import { logoBackgroundStyle } from './logoBackground'
import { legibleColorOverImages, pageColors } from './pageColors'

const colors = (text: string, quiet: string, black: string) => ({
  color: text,
  '--on-page': text,
  '--quiet-on-page': quiet,
  '--black-page': black,
  '--on-dark-page': text === '#ffffff' ? text : 'initial',
  '--on-light-page': text === '#ffffff' ? 'initial' : text,
  '--content-color': `var(--focused-on-${text === '#ffffff' ? 'dark' : 'light'})`,
})
const ON_DARK = colors('#ffffff', 'initial', '#000000')

test.each([
  ['#0e1424', ON_DARK],
  ['rgba(0, 0, 0, 0.8)', ON_DARK],
  ['rgba(255, 255, 255, 0.1)', {}],
  ['transparent', {}],
  [undefined, {}],
  ['#f7f4ee', colors('#141414', '#5c5c5c', '#f7f4ee')],
])('a page with the background %s has the colours %o', (background, expected) => {
  expect(pageColors(background)).toEqual(expected)
})

const withTheme = (background_color1: string, own?: Record<string, string | undefined>) =>
  appStore.setState({
    application: { theme: { app: { background_color1, background_color2: '', devicebar_color: '', ...own } } },
  })

test.each([
  ['#1c2430', '#ffffff'],
  ['#f6f1e7', '#f6f1e7'],
  ['#f2a65e', '#f2a65e'],
  ['var(--on-page, #ffffff)', 'var(--on-page, #ffffff)'],
  ['', ''],
  [undefined, '#ffffff'],
])("a light theme's %s becomes %s on an image", (color, expected) => {
  withTheme('#f7f4ee')
  expect(legibleColorOverImages(color)).toBe(expected)
})

test.each([
  ['#f7f4ee', undefined, '#101820'],
  ['#f7f4ee', '#0e1424', undefined],
  ['#0e1424', undefined, undefined],
  ['#0e1424', '#f7f4ee', '#101820'],
])("in a theme of %s, a title's logo on a hero of %s has the background %s", (page, hero, background) => {
  withTheme(page, { hero_gradient_start_color: hero, player_gradient_start_color: '#101820' })
  expect(logoBackgroundStyle('hero')?.backgroundColor).toBe(background)
})

test('a dark theme keeps the colours that the operator has chosen for its marks and accents', () => {
  withTheme('#0e1424')
  expect(['#0000ff', '#b00000'].map(color => legibleColorOverImages(color))).toEqual(['#0000ff', '#b00000'])
  expect(legibleColorOverImages('#e50914', 'small')).toBe('#e50914')
})
