import { beforeAll, expect, test } from 'vitest'
import { appStore } from '../../../base/app/stores/appStore'
import { authStore } from '../../../base/app/stores/authStore'
import { profileStore } from '../../../base/app/stores/profileStore'
import { registerAdapters } from '../../content/adapters/registerAdapters'
import { HIGHEST_LEVEL } from '../../profiles/parentalLock'
import { closedGateOf, isSeekable } from './gates'
import type { VideoTitle } from './videoTitle'

const locked = { parental: { enabled: true } }
const tooOld = { parental: { enabled: false, ratings: [{ iso3: 'NLD', rating: '12' }] } }
const sold = { payperview: { enable: true, currencies: [{ credits_rented: 3 }] } }
const titleOf = (item: object, more: object = {}) =>
  ({ type: 'Movies', item: { _id: 'm', _contentType: 'Movies', ...item }, unit: {}, ...more }) as VideoTitle

beforeAll(() => {
  registerAdapters()
  const ratings = [{ name: '12', type: 'Teens 13+' }]
  appStore.setState({ application: { settings: { agerating: { ratings } } } as never })
  authStore.setState({ user: { customer: { billing_country: 'NLD' } } })
  const movies = [
    { content: { _id: 'rented' }, ppv_end: Date.now() / 1000 + 3600 },
    { content: { _id: 'expired' }, ppv_end: 1 },
  ]
  profileStore.setState({
    currentProfile: { parental: { index: 1 } },
    allProfiles: { payperview: { movies } } as never,
  })
})

test.each([
  ['a free film', titleOf({}), undefined, undefined],
  ['a film behind all three gates', titleOf({ upsell: true, ...sold, ...locked }), 'upsell', 'upsell'],
  ['a locked film that has to be paid for', titleOf({ ...sold, ...locked }), 'payment', 'payment'],
  ['a rented film', titleOf({ ...sold, _id: 'rented' }), undefined, undefined],
  ['a film whose rental has expired', titleOf({ ...sold, _id: 'expired' }), 'payment', 'payment'],
  ['a trailer', titleOf({ upsell: true, ...sold }, { isTrailer: true }), undefined, undefined],
  ['the trailer of a locked film', titleOf({ ...sold, ...locked }, { isTrailer: true }), 'lock', undefined],
  // Lists hide these two titles from the profile, but a link may still lead to them.
  ['a film rated above the profile', titleOf(tooOld), 'lock', undefined],
  [
    'a channel rated above the profile',
    titleOf({ ...tooOld, _contentType: 'Channels' }, { type: 'Channels' }),
    'lock',
    undefined,
  ],
  ['a locked episode', titleOf({}, { unit: locked }), 'lock', undefined],
  ['a programme rated above the profile', titleOf({}, { program: { p: '12' } }), 'lock', undefined],
])('the gate before %s', (_, title, gate, afterCode) => {
  expect([closedGateOf(title), closedGateOf(title, HIGHEST_LEVEL)]).toEqual([gate, afterCode])
})

const [ENDED, ON_AIR] = [1, Date.now() / 1000 + 3600]

test.each([
  ['a past programme', ENDED, { catchuptv_enabled: true }, true, undefined],
  ['a past programme, outside the subscription', ENDED, { catchuptv_enabled: true }, false, 'upsell'],
  ['a past programme, on a channel that can only be paused', ENDED, { pausetv_enabled: true }, true, 'upsell'],
  ['the programme on air', ON_AIR, { pausetv_enabled: true }, true, undefined],
  ['the programme on air, outside the subscription', ON_AIR, { pausetv_enabled: true }, false, 'upsell'],
  ['the programme on air, on a channel without catch-up and pausing', ON_AIR, {}, true, 'upsell'],
])('the gate before a replay of %s', (_, e, interactivetv, catchuptv, gate) => {
  appStore.setState({ product: { services: { catchuptv } } as never })
  expect(closedGateOf(titleOf({ interactivetv }, { type: 'CatchupTV', program: { e } }))).toBe(gate)
})

test.each([
  ['Channels', true, true, {}, true],
  ['Channels', false, true, {}, false],
  ['Channels', true, false, {}, false],
  ['Channels', true, true, undefined, false],
  ['Cams', true, true, {}, false],
  ['CatchupTV', false, false, {}, true],
])(
  'seeking in %s (pause on the channel: %s, catch-up in the subscription: %s, programme: %o) is possible: %s',
  (type, pausetv_enabled, catchuptv, program, expected) => {
    appStore.setState({ product: { services: { catchuptv } } as never })
    expect(isSeekable(titleOf({ interactivetv: { pausetv_enabled } }, { type, program }))).toBe(expected)
  },
)
