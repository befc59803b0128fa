import { expect, test } from 'vitest'
import { buildProviderRailItems, isProviderItem } from './providerRails'
import { resolveTileItemStyle } from './tileStyles'

const plain = { image: undefined, gradient: undefined, hideImage: false, hideText: false }

test.each([
  [{ styling: { background1: 'red' } }, { ...plain, gradient: ['red', 'red'] }],
  [{ styling: { background1: '', background2: 'blue' } }, { ...plain, gradient: ['blue', 'blue'] }],
  [{ styling: { image: 'a.jpg', background1: 'red', background2: 'blue' } }, { ...plain, image: 'a.jpg' }],
  [{ hide_text: true }, { ...plain, hideText: true }],
  [{ hide_image: false, styling: { image: '' } }, null],
])('the style of a tile with %o', (entry, expected) => {
  const rail = {
    content: {
      list: {
        item_styles: [
          { ref: 'e5', hide_image: true },
          { ref: 's1:e5', ...entry },
        ],
      },
    },
  }
  expect(resolveTileItemStyle(rail, { _id: 'e5', parent_id: 's1' })).toEqual(expected)
})

test('an item without an entry has no style, and an item with its own style keeps that', () => {
  const rail = { content: { list: { item_styles: [{ ref: 'm1', hide_text: true }] } } }
  expect(resolveTileItemStyle(rail, { _id: 'm2' })).toBeNull()
  expect(resolveTileItemStyle(rail, { _id: 'm1', _tileStyle: null })).toBeNull()
  expect(resolveTileItemStyle(undefined, { _id: 'm1' })).toBeNull()
})

test('a rail of providers has a tile for each, with or without a logo', () => {
  const entries = [{ ref: 'Studio X', hide_text: true }, { ref: '' }, { ref: 'Studio Y' }]
  const items = buildProviderRailItems(entries, new Map([['Studio X', 'x.svg']]))
  expect(items.map(({ _id, images, _tileStyle }) => [_id, images.square, _tileStyle?.hideText])).toEqual([
    ['provider:Studio X', 'x.svg', true],
    ['provider:Studio Y', '', undefined],
  ])
  expect(items.every(isProviderItem)).toBe(true)
})
