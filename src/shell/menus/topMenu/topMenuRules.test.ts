import { expect, test } from 'vitest'
import { BAR_SURFACE_FALLBACK as FALLBACK, resolveBarSurface } from './barSurface'
import { computeMenuScrollAffordance, computeScrollIntoViewOffset } from './menuScroll'
import { getTopBarUtilityMenus } from './utilityMenus'

test.each([
  [undefined, FALLBACK, 'rgba(31,31,31,1)'],
  [' Transparent ', FALLBACK, 'rgba(31,31,31,1)'],
  ['#FF000000', FALLBACK, 'rgba(31,31,31,1)'],
  ['#f000', FALLBACK, 'rgba(31,31,31,1)'],
  ['rgba(0, 0, 0, 0.00 )', FALLBACK, 'rgba(31,31,31,1)'],
  ['rgba(0,0,0, 0.01)', 'rgba(0,0,0, 0.01)', 'rgba(0,0,0, 1)'],
  ['#ABCDEF80', '#ABCDEF80', '#ABCDEFff'],
  ['#1238', '#1238', '#123f'],
  ['#aabb00', '#aabb00', '#aabb00'],
  ['rgb(1,2,0)', 'rgb(1,2,0)', 'rgb(1,2,0)'],
])('a bar with the colour %j is %s over a blurred page, and %s otherwise', (color, overBlur, opaque) => {
  expect([resolveBarSurface(color), resolveBarSurface(color, true)]).toEqual([overBlur, opaque])
})

test.each([
  [401, 0, false, false],
  [500, 1, false, true],
  [500, 98.5, true, true],
  [500, 99, true, false],
])(
  'a row with a width of %d in a viewport of 400, scrolled to %d, can scroll left: %s, right: %s',
  (contentWidth, scrollX, left, right) => {
    expect(computeMenuScrollAffordance({ contentWidth, viewportWidth: 400, scrollX })).toEqual({
      canScrollLeft: left,
      canScrollRight: right,
    })
  },
)

test.each([
  [390, 60, 0, 70],
  [0, 50, 100, 0],
  [0, 50, 0, null],
  [100, 50, 0, null],
  [500, 600, 0, 480],
  [950, 50, 0, 600],
])(
  'for an entry at %d with a width of %d, a row that is scrolled to %d scrolls to %s',
  (itemX, itemWidth, scrollX, offset) => {
    const row = { viewportWidth: 400, contentWidth: 1000, edgeInset: 20 }
    expect(computeScrollIntoViewOffset({ ...row, itemX, itemWidth, scrollX })).toBe(offset)
  },
)

test.each([
  [{}, ['Search', 'Account']],
  [{ hasSearch: false, walletEnabled: true }, ['Account', 'Wallet']],
  [{ isPhone: true }, []],
  [{ isConnected: false }, []],
])('with %o the top bar has the controls %o', (conditions, menus) => {
  const usual = { isPhone: false, isConnected: true, hasSearch: true, walletEnabled: false }
  expect(getTopBarUtilityMenus({ ...usual, ...conditions })).toEqual(menus)
})
