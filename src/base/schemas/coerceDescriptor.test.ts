import { expect, test } from 'vitest'
import { coerceDescriptor } from './coerceDescriptor'

const screen = (lists: object) => ({ screens: [{ type: 'Home', ...lists }] })
const rail = (title: unknown) => screen({ content: [{ square_rails: { content: { list: { title } } } }] })
const rating = (name: unknown) => ({ settings: { agerating: { ratings: [{ name, type: 'Young Adults 16+' }] } } })
const press = (flag: unknown) => ({ content: { play_directly: flag, open_mini_player: flag } })
const byAge = (content_age_ratings: object) => ({ override: { content_age_ratings } })

test.each([
  ['a record for a list', { screens: {}, client: 'Demo' }, { client: 'Demo' }],
  ['null for a list', screen({ hero: null }), screen({})],
  ['null in a list', { menus: [null, { name: 'Home' }] }, { menus: [{ name: 'Home' }] }],
  ['a number for a text', rating(16), rating('16')],
  ['a text for a list, deep in an element', rail('New'), rail(undefined)],
  [
    'an emptied field for a number',
    { settings: { epg_rentention: '', rewind_value: '5' } },
    { settings: { rewind_value: '5' } },
  ],
  [
    'switches written as texts',
    {
      settings: { allow_favorites: 'true', allow_watchlist: 'false' },
      components: { buttons: [{ _id: 'a', text_bold: 'false' }] },
    },
    {
      settings: { allow_favorites: true, allow_watchlist: false },
      components: { buttons: [{ _id: 'a', text_bold: false }] },
    },
  ],
  [
    'press settings of heroes and grids',
    screen({ hero: [{ sliders: press('true') }], content: [{ square_grids: press('false') }] }),
    screen({ hero: [{ sliders: press(true) }], content: [{ square_grids: press(false) }] }),
  ],
  [
    'the hero of an age group',
    screen({ hero: [{ singles: byAge({ kids: '', '7+': press('true').content }) }] }),
    screen({ hero: [{ singles: byAge({ kids: null, '7+': press(true).content }) }] }),
  ],
  [
    'elements without a record',
    screen({ header: [{ logotime: null }], hero: [{ details_top: true }, 7], content: [{ epg: null }] }),
    screen({ header: [{ logotime: null }], hero: [{ details_top: null }], content: [{ epg: null }] }),
  ],
])('corrects %s', (_, received, expected) => {
  expect(coerceDescriptor(received)).toEqual(expected)
})

test('unknown keys and numbers stay as received', () => {
  const descriptor = {
    own: [null],
    settings: { forward_value: '10', own: {} },
    extrascreens: [{ type: 'Sport', content: [{ own_element: [1] }, { square_rails: { type: 'Rails', own: null } }] }],
  }
  expect(coerceDescriptor(descriptor)).toBe(descriptor)
})
