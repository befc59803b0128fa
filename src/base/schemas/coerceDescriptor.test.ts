/*
 * Passes small, partial descriptors through `coerceDescriptor` and compares the complete result
 * with the expected form. The helpers build the nested records for both sides of a comparison, so
 * a row shows just the value that changes. The last two tests cover what must stay untouched:
 * unknown members, and a descriptor that has been through the function before.
 */
import { expect, test } from 'vitest'
import { coerceDescriptor } from './coerceDescriptor'

const screen = (lists: object) => ({ screens: [{ type: 'Home', ...lists }] })
const rail = (title: unknown) => ({ content: { list: { title } } })
const rating = (name: unknown) => ({ settings: { agerating: { ratings: [{ name, type: 'Young Adults 16+' }] } } })
/**
 * Sets both members to the same value. The age group row takes just the `content` of the result,
 * because an age group holds these members directly.
 */
const press = (flag: unknown) => ({ content: { play_directly: flag, open_mini_player: flag } })
const byAge = (content_age_ratings: object) => ({ override: { content_age_ratings } })

test.each([
  ['a record for a list', { screens: {}, client: 'Demo' }, { client: 'Demo' }],
  ['null for a list', screen({ hero: null }), screen({})],
  ['null in a list', { menus: [null, { name: 'Home' }] }, { menus: [{ name: 'Home' }] }],
  ['a number for a text', rating(16), rating('16')],
  [
    'a text for a list, deep in an element',
    screen({ content: [{ square_rails: rail('New') }] }),
    screen({ content: [{ kind: 'square_rails', styling: rail(undefined) }] }),
  ],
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
    screen({ hero: [{ sliders: press(true) }], content: [{ kind: 'square_grids', styling: press(false) }] }),
  ],
  [
    'the hero of an age group',
    screen({ hero: [{ singles: byAge({ kids: '', '7+': press('true').content }) }] }),
    screen({ hero: [{ singles: byAge({ kids: null, '7+': press(true).content }) }] }),
  ],
  [
    'elements without a record',
    screen({ header: [{ logotime: null }], hero: [{ details_top: true }, 7], content: [{ epg: null }] }),
    screen({ header: [{ logotime: null }], hero: [{ details_top: null }], content: [] }),
  ],
])('corrects %s', (_, received, expected) => {
  // `toEqual` ignores keys whose value is undefined. The rows depend on this, because
  // `coerceDescriptor` sets `screens`, `extrascreens` and each screen's `content` even when there
  // was nothing to convert.
  expect(coerceDescriptor(received)).toEqual(expected)
})

test('unknown keys and numbers stay as received', () => {
  const settings = { forward_value: '10', own: {} }
  const styling = { type: 'Rails', own: null }
  expect(coerceDescriptor({ own: [null], settings, extrascreens: [{ content: [{ own_rails: styling }] }] })).toEqual({
    own: [null],
    settings,
    extrascreens: [{ content: [{ kind: 'own_rails', styling }] }],
  })
})

test('a descriptor that was corrected before stays the same', () => {
  const list = { square_rails: { type: 'Rails' } }
  // The same list is used three times with another element between. The first keeps no `_id`, and
  // the repeats get `Rails-1` and `Rails-2`.
  const corrected = coerceDescriptor(screen({ content: [list, { survey: {} }, list, list] }))
  const ids = corrected.screens![0]!.content!.map(({ styling }) => styling._id)
  expect(ids).toEqual([undefined, undefined, 'Rails-1', 'Rails-2'])
  // The second pass receives elements that already have `kind` and `styling`, so it must neither
  // wrap them again nor number them anew.
  expect(coerceDescriptor(corrected)).toEqual(corrected)
})
