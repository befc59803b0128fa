/*
 * Runs `unknownElements` on small descriptors and compares the messages it returns. The cases
 * cover unknown names in the fixed and extra screens, entries that must stay silent, and malformed
 * lists that must not make it throw.
 */
import { expect, test } from 'vitest'
import { unknownElements } from './unknownElements'

/**
 * Puts "Home" second, after a screen without lists, so the expected paths start with `screens[1]`.
 */
const home = (lists: object) => ({ screens: [{ type: 'Search' }, { type: 'Home', ...lists }] })
const rail = { content: { type: 'Content List' } }

// Each row holds a label, a descriptor and the expected messages. An empty array means that
// nothing may be reported.
test.each([
  [
    'a misspelt rail after an empty entry',
    home({ content: [{ menus: {} }, null, { rectangle_rail: rail }] }),
    ['Unknown element "rectangle_rail" in the "content" of the screen "Home" (screens[1].content[2])'],
  ],
  [
    'a hero in the content, and a bar in the hero of an extra screen',
    { ...home({ content: [{ sliders: {} }] }), extrascreens: [{ type: 'Kids', hero: [{ logotime: {} }] }] },
    [
      'Unknown element "sliders" in the "content" of the screen "Home" (screens[1].content[0])',
      'Unknown element "logotime" in the "hero" of the screen "Kids" (extrascreens[0].hero[0])',
    ],
  ],
  ['elements without an effect', home({ hero: [{ details_standard: {} }], header: [{ dropdowns: {} }] }), []],
  ['unused elements with null', home({ hero: [{ slider: null, singles: {} }], content: [{ survey: null }] }), []],
  ['the fields of an editing system', home({ header: [{ type: 'Bar', _id: { $oid: '1' }, logotime: {} }] }), []],
  ['an entry that was already converted', home({ content: [{ kind: 'rectangle_rails', styling: rail }] }), []],
  ['no lists', { screens: {}, extrascreens: [null, { type: 'Kids', content: 'none' }] }, []],
])('reports %s as %o', (_, descriptor, mistakes) => {
  // Compares the whole array, so the order counts too: messages for `screens` come before those
  // for `extrascreens`.
  expect(unknownElements(descriptor)).toEqual(mistakes)
})
