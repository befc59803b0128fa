import { expect, test } from 'vitest'
import { appStore } from '../../../base/app/stores/appStore'
import { profileStore } from '../../../base/app/stores/profileStore'
import { setTranslations } from '../../../base/app/texts/texts'
import { formatRating } from './formatRating'
import { programTag } from './programTag'
import { getTagStyles, tagColors } from './styles'

const NOW = 1_800_000_000
const translations = { live: 'Live', remaining: 'left', replay: 'Replay', recorded: 'Recorded' }
const content_status_colors = { live: 'red', replay: 'blue', recordings: 'plum' }
setTranslations([{ language: 'English', translations }])
appStore.setState({
  selectedLanguage: 'English',
  application: {
    ...appStore.getState().application,
    theme: { tags: { radius: 8 }, metatags: { content_status_colors } },
  },
})

test.each([
  [4830, '1h 20min'],
  [7240, '2h'],
  [2710, '45min'],
  [30, '>1min'],
])('%i seconds before the end of a programme, its tag shows %s', (left, time) => {
  expect(programTag({ s: NOW - 1, e: NOW + left }, {}, NOW)).toEqual({ label: `LIVE:LEFT ${time}`, color: 'red' })
})

test.each([
  [
    { channel: true, product: true, recorded: true },
    { label: 'REPLAY', color: 'blue' },
  ],
  [
    { channel: true, product: false, recorded: true },
    { label: 'RECORDED', color: 'blue' },
  ],
  [
    { channel: false, product: true, recorded: true },
    { label: 'RECORDED', color: 'plum' },
  ],
  [{ channel: true, product: false, recorded: false }, undefined],
])('a programme that has ended, with %j, has the tag %j', ({ channel, product, recorded }, state) => {
  const program = { i: 'p1', s: NOW - 99, e: NOW - 1 }
  appStore.setState({ product: { services: { catchuptv: product } } })
  const recordings = [
    { _id: 'c', _contentType: 'Recordings' as const, program: { ...program, i: recorded ? 'p1' : 'p2' } },
  ]
  profileStore.setState({ currentProfile: { recordings } })
  expect(programTag(program, { interactivetv: { catchuptv_enabled: channel } }, NOW)).toEqual(state)
})

test("only a positive number overrides the theme's radius", () => {
  expect(['0', 'abc', '', '6'].map(radius => getTagStyles({ radius }).radius)).toEqual([8, 8, 8, 6])
})

test('scores are rounded, other ratings stay', () => {
  expect([7.456, ' 8.0 ', '7.50', 'PG', ''].map(formatRating)).toEqual(['7.46', '8', '7.5', 'PG', '0'])
})

test.each([
  ['#2f6580', '#b00020', 'initial'],
  ['#2f6580', '#00f0a0', 'var(--focused-on-dark)'],
  ['#ffffff', '#b00020', 'var(--focused-on-light)'],
  ['#2f6580', undefined, 'var(--focused-on-dark)'],
  ['transparent', '#b00020', undefined],
])('the text of a %s tag in a tile whose focus colour is %s has the colour %s', (background, textColor, expected) => {
  const { application } = appStore.getState()
  const rails = { type: 'border', focus: { borderColor: '#ffffff', textColor } }
  appStore.setState({ application: { ...application, theme: { focus: { rails } } as never } })
  expect(tagColors(background)).toEqual(expected ? expect.objectContaining({ '--content-color': expected }) : {})
  appStore.setState({ application })
})
