import { expect, test } from 'vitest'
import { colorShade, hexToRgba, mixColors, resolveProgressFillColor, withAlpha } from './colors'

test.each([
  ['#ffffff', 30, '#ffffff'],
  ['#000', 30, '#1e1e1e'],
  ['#999999', -200, '#000000'],
  ['#10203040', 1, '#112131'],
  ['transparent', 30, 'transparent'],
])('%s shaded by %i is %s', (color, amount, shaded) => {
  expect(colorShade(color, amount)).toBe(shaded)
})

test.each([
  ['#999999', 0.9, 'rgba(153, 153, 153, 0.9)'],
  ['fff', 0.5, 'rgba(255, 255, 255, 0.5)'],
  ['#ff000080', 1, 'rgba(255, 0, 0, 1)'],
  [undefined, 0.3, 'rgba(0, 0, 0, 0.3)'],
  ['crimson', 0.3, 'rgba(0, 0, 0, 0.3)'],
  ['#12345', 0.3, 'rgba(0, 0, 0, 0.3)'],
])('%s with alpha %f is %s', (color, alpha, rgba) => {
  expect(hexToRgba(color, alpha)).toBe(rgba)
})

test.each([
  ['keeps a colour that stands out', ['#ff0000', '#00ff00', '#222', '#fff'], '#ff0000'],
  ['gives way to the alternate colour', ['#f00', 'rgba(255, 0, 0, 1)', '#222222', '#fff'], '#222222'],
  ['gives way to the text colour', ['#ff0000', '#FF0000', 'transparent', '#00ff00'], 'rgba(0, 255, 0, 0.5)'],
  ['skips an invisible alternate colour', ['#f00', '#f00', '#ff000000', '#00ff00'], 'rgba(0, 255, 0, 0.5)'],
  ['skips an alternate colour like the background', ['#f00', '#f00', '#ff0000', 'white'], 'rgba(255, 255, 255, 0.5)'],
  ['compares named colours as texts', ['Red', ' red', '#222222'], '#222222'],
  ['stays empty without a colour', ['', '#000'], ''],
])('a progress fill %s', (_, colors, expected) => {
  expect(resolveProgressFillColor(...colors)).toBe(expected)
})

test.each([
  ['#abc', 'rgba(170, 187, 204, 0.5)'],
  ['#abcd', 'rgba(170, 187, 204, 0.5)'],
  [' #1A2b3c ', 'rgba(26, 43, 60, 0.5)'],
  ['#1a2b3cff', 'rgba(26, 43, 60, 0.5)'],
  ['rgba(10, 20, 30.7, 0.2)', 'rgba(10, 20, 30, 0.5)'],
  ['RGB(10,20,30)', 'rgba(10, 20, 30, 0.5)'],
  ['rgb(10, 20)', 'rgba(0, 0, 0, 0)'],
  ['#12345', 'rgba(0, 0, 0, 0)'],
  ['blue', 'rgba(0, 0, 0, 0)'],
  [undefined, 'rgba(0, 0, 0, 0)'],
])('%s at half strength is %s', (color, result) => {
  expect(withAlpha(color, 0.5)).toBe(result)
})

test.each([
  ['#2f6580', '#ffffff', 'rgba(151, 178, 191.5, 1)'],
  ['transparent', '#ffffff', 'transparent'],
])('halfway between %s and %s lies %s', (one, other, expected) => {
  expect(mixColors(one, other)).toBe(expected)
})
