/*
 * Tests the descriptor's schemas from the outside in. `minimalDescriptor` builds a valid
 * descriptor, `changed` replaces one value in a copy of it, and `descriptorFaults` must then
 * report exactly the expected faults, or none. The later tests parse single screen entries and one
 * screen directly, because a screen drops its invalid entries without failing, which a parse of
 * the complete descriptor doesn't reveal.
 */
import { expect, test } from 'vitest'
import * as z from 'zod/mini'
import { AppDescriptorSchema, descriptorFaults } from './descriptor'
import { ScreenContentEntrySchema, ScreenHeroEntrySchema } from './descriptor/entries'
import { ScreenSchema } from './descriptor/screens'

const C = '#102030'
const box = { background_color: C, border_color: C, border_radius: 4, border_width: 0 }
const texts = {
  title_color: C,
  title_bold: true,
  show_title: true,
  subtext_color: C,
  subtext_bold: false,
  show_subtext: true,
}
const rail = {
  type: 'Rectangle Rails',
  texts: { ...texts, placement_text: 'Below' },
  content: {
    type: 'Content List',
    list: { type: 'Movies', list: 'new', title: [{ language: 'English', title: 'New' }] },
  },
}
/**
 * The rows below address this screen's entries by index: `screens.0.content.0` is the rail and
 * `screens.0.content.1` the grid. Changing the sequence here changes what those rows test.
 */
const home = {
  type: 'Home',
  header: [],
  hero: [{ singles: { type: 'Single', texts, content: { type: 'Content List' } } }],
  content: [{ rectangle_rails: rail }, { rectangle_grids: { type: 'Rectangle Grids' } }, { guide_horizontal: {} }],
  footer: [],
}

/**
 * Has the required members and few others, so deleting one produces a fault. `storage` is left out
 * on purpose of the row that adds it, which expects faults only from the value it supplies.
 */
function minimalDescriptor() {
  const selected = {
    background_color: C,
    text_color: C,
    text_bold: true,
    border_bottom_width: 0,
    border_bottom_color: C,
  }
  const focus = { type: 'scale_with_border', focus: { borderColor: C, borderWidth: 2 } }
  const banner = { border_radius: 4, border_color: C, background_color: C, font_color: C }
  // The clock's switches are texts, unlike the booleans in `theme` and `components`. A row below
  // relies on this: `show_time` as a real `true` is a fault.
  const navigator = {
    type: 'Drawer',
    clock: {
      time_color: C,
      time_bold: 'true',
      date_color: C,
      date_bold: 'false',
      show_time: 'true',
      show_date: 'true',
    },
    general: { background_color1: C, background_color2: C, background_closed: C },
    components: {},
  }
  // Components are referred to by `_id`. The same record serves several pages, which is harmless
  // only because `changed` works on a deep copy.
  const page = { components: { button: { _id: 'b1' }, input: { _id: 'i1' }, keyboard: { _id: 'k1' } }, header: {} }
  return {
    _id: 'd1',
    createdAt: '2026-03-01T00:00:00Z',
    updatedAt: '2026-03-01T00:00:00Z',
    deleted: false,
    deployment: 'Main',
    client: 'Demo',
    ota: [],
    branding: { name: 'Velqora', packageid: 'com.velqora.apps', deployment: 'Main', service: 'One' },
    theme: {
      selected: { menus: selected, navigators: selected },
      focus: {
        rails: focus,
        grids: focus,
        buttons: focus,
        inputs: focus,
        menus: focus,
        players: focus,
        navigators: focus,
      },
      fonts: 'Lato',
      images: { background: C, margin: 8, radius: 6 },
      progresses: { base: C, progress: C, show_progress: true },
      icons: { background: C, show_play: true, show_favorite: true, show_live: true },
      elements: box,
      messages: banner,
      ads: banner,
      app: { background_color1: C, background_color2: C, devicebar_color: C },
      colors: [{ color: C }],
      settings: { background_color1: C, background_color2: C, font_color: C, border_radius: 4 },
      modals: {
        exit: 'md1',
        parental: 'md1',
        recording: 'md1',
        reminder: 'md1',
        sleeptimer: 'md1',
        payperview: 'md1',
        subscription: 'md1',
        longpress: 'md1',
      },
      keyboard: { search: '', filter: '' },
      tags: { background: C, color: C, radius: 4 },
    },
    settings: { theme: [] },
    menus: [{ name: 'Home' }, { name: 'Movies', overrides: { English: 'Films' } }],
    navigators: { mobile: navigator, tablet: navigator, television: navigator, browser: navigator },
    components: {
      buttons: [{ _id: 'b1', ...box, text_color: C, text_bold: false }],
      inputs: [],
      keyboards: [{ _id: 'k1', name: 'Keys', background_color: C, components: { button: { _id: 'b1' } } }],
      modals: [],
      switches: [],
      dropdowns: [],
    },
    authentication: {
      language: { components: {} },
      onboarding: { ...page, slides: [{ image: 'watchanydevice.png' }] },
      disclaimer: page,
      login: page,
      registration: page,
      connect: page,
      profiles: { ...page, avatars: [{ image: 'a.png' }] },
    },
    screens: [home],
  }
}

test('a minimal descriptor is valid', () => {
  // Comparing with an empty list prints the faults when the test fails.
  expect(descriptorFaults(minimalDescriptor())).toEqual([])
})

/** A copy with the value at a path replaced; undefined removes the key. */
function changed(path: string, value: unknown) {
  // The round trip through JSON also separates records that are used more than once. All four
  // navigators are one object, so without it a change to `navigators.tablet` would alter the other
  // three and report four faults instead of one.
  const copy = JSON.parse(JSON.stringify(minimalDescriptor()))
  // For `screens.0.footer` the walk goes through `screens` and `0`, and `footer` remains as the
  // key to change. The records on the way must exist, because the walk creates none.
  const names = path.split('.')
  const last = names.pop()!
  // biome-ignore lint/suspicious/noExplicitAny: walks a record of any kind
  const parent = names.reduce<any>((record, name) => record[name], copy)
  // Deleting differs from assigning undefined, as the key is then really absent. Deleting a key
  // that was never there, as with `storage`, does nothing.
  if (value === undefined) delete parent[last]
  else parent[last] = value
  return copy
}

// Each row gives the full list of faults in sequence, so a change that causes a second fault fails
// the test. An invalid screen entry is reported once, with the entry's path first and the reason
// inside the element after it.
test.each([
  ['client', undefined, ['client is not of type string']],
  ['unlisted', 1, ['unlisted is unknown']],
  ['branding.logos', { logo: 'a', icon: 'b' }, ['branding.logos.favicon is not of type string']],
  [
    'storage',
    { profiles: {} },
    [
      'storage.deployment is not of type object',
      'storage.service is not of type object',
      'storage.profiles.bucketName is not of type string',
      'storage.profiles.region is not of type string',
    ],
  ],
  ['theme.images.radius', null, ['theme.images.radius is not of type number']],
  ['settings.allow_favorites', 'true', ['settings.allow_favorites is not of type boolean']],
  ['settings.email', null, ['settings.email is not of type string']],
  ['navigators.tablet.clock.show_time', true, ['navigators.tablet.clock.show_time is not of type string']],
  ['components.buttons.0.text_bold', undefined, ['components.buttons[0].text_bold is not of type boolean']],
  [
    'authentication.login.components.input',
    { _id: 'i1', text_color: C },
    ['authentication.login.components.input.text_color is unknown'],
  ],
  ['screens.0.footer', undefined, ['screens[0].footer is not of type array']],
  ['screens.0.header', [{ webview: {} }], ['screens[0].header[0].webview is unknown']],
  [
    'screens.0.content.0.rectangle_rails.texts.placement_text',
    'On Image',
    ['screens[0].content[0] invalid rectangle_rails: texts.placement_text is not one of ["Above","Below","Hide",""]'],
  ],
  ['screens.0.content.1', { rails: {} }, ['screens[0].content[1] no known keys in entry (keys present: rails)']],
])('a fault at %s is reported with its path', (path, value, expected) => {
  expect(descriptorFaults(changed(path, value))).toEqual(expected)
})

// These values look doubtful but must be accepted: null for certain settings, additional members
// in open records, a component reference without `_id`, and a screen type outside any fixed list.
test.each([
  ['settings.sleep_mode_setting', null],
  ['settings.performance', { enabled: true, note: 'open record' }],
  ['storage', undefined],
  ['pinLockoutUntil', 5],
  ['authentication.login.components.button', { _id: 'b1', text_color: C }],
  ['authentication.login.components.button', {}],
  ['screens.0.type', "The operator's own"],
  ['screens.0.content.0', { castoolavast: { publisher_id: 'demo', types: [{ name: 'Channels' }] } }],
])('%s may be %o', (path, value) => {
  expect(descriptorFaults(changed(path, value))).toEqual([])
})

const player = { type: 'Video Player Standard', texts }
const rssDetails = { type: 'Details', texts }

// An expected text means that the entry is rejected with a message containing it, and an expected
// record is the parsed result. In the first row `square_rails` comes first in the entry, yet
// `player_video` wins, so the schema's sequence decides and the other key is dropped. Null counts
// as absent, whereas `false` counts as present and is therefore invalid.
test.each([
  [
    'the first known key wins',
    ScreenContentEntrySchema,
    { square_rails: rail, player_video: player },
    { player_video: player },
  ],
  ["null isn't an element", ScreenContentEntrySchema, { rectangle_rails: null }, {}],
  ['an empty list is an empty entry', ScreenContentEntrySchema, [], {}],
  ['false is an element', ScreenContentEntrySchema, { rectangle_rails: false }, 'invalid rectangle_rails: '],
  ['a list of records', ScreenContentEntrySchema, [{}], 'no known keys in entry (keys present: 0)'],
  ['unknown keys', ScreenContentEntrySchema, { b: 1, a: 2 }, 'no known keys in entry (keys present: b,a)'],
  ['no record', ScreenContentEntrySchema, 'rails', 'entry must be an object'],
  [
    "inherited names aren't keys",
    ScreenContentEntrySchema,
    { toString: 1 },
    'no known keys in entry (keys present: toString)',
  ],
  [
    'feed details in the hero',
    ScreenHeroEntrySchema,
    { details_rss_standard: rssDetails },
    { details_rss_standard: rssDetails },
  ],
  [
    'feed details in the content',
    ScreenContentEntrySchema,
    { details_rss_standard: rssDetails },
    'invalid details_rss_standard: ',
  ],
])('a screen entry is read, or rejected with the reason: %s', (_, schema, entry, expected) => {
  const result = z.safeParse(schema, entry)
  // Only part of the message is compared, because the reason within the element follows the
  // prefix. If parsing succeeds unexpectedly, the message is undefined and the assertion fails.
  if (typeof expected === 'string') expect(result.error?.issues[0]?.message).toContain(expected)
  else expect(result.data).toEqual(expected)
})

test('a screen drops its invalid entries and keeps the sequence of the others', () => {
  // Of these five entries the second and the last survive. The empty one is dropped as well,
  // although the entry schema on its own accepts it.
  const content = [{ unknown: 1 }, { guide_compact: { rows: 3 } }, {}, { rectangle_rails: { type: 'x' } }, { otas: {} }]
  const screen = { ...home, content, trailer: { mode: 'delay', extra: 1 }, design: { extra: 1 } }
  const parsed = z.parse(ScreenSchema, screen)
  expect(parsed.content).toEqual([{ guide_compact: { rows: 3 } }, { otas: {} }])
  expect(parsed).toMatchObject({ trailer: { mode: 'delay' }, design: { extra: 1 } })
  // `toMatchObject` tolerates additional members, so the removal of `extra` from `trailer` needs
  // its own assertion. In `design` the same key is kept.
  expect(parsed.trailer).not.toHaveProperty('extra')
  // The descriptor passes in spite of its invalid entries, which is why `descriptorFaults` checks
  // the entries with a second schema.
  expect(z.safeParse(AppDescriptorSchema, { ...minimalDescriptor(), screens: [screen] }).success).toBe(true)
})
