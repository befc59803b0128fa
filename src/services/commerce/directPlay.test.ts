import { beforeAll, beforeEach, expect, test, vi } from 'vitest'
import { profileStore } from '../../base/app/stores/profileStore'
import { registerAdapters } from '../content/adapters/registerAdapters'
import { pressTargetOf } from '../content/playback/playRules'
import { directPlayGates } from './directPlay'
import { payperviewStatus } from './entitlements'
import { findClosedGate } from './gateSequence'
import { getPricing, isPpvGated } from './pricing'

const NOW = 1_800_000_000
const payperview = { enable: true, currencies: [{ iso3: 'EUR', credits_rented: '3' }] }
const purchaseOf = (_id: string, ppv_start: number, ppv_end: number) => ({ content: { _id }, ppv_start, ppv_end })

beforeAll(registerAdapters)
beforeEach(() => {
  vi.setSystemTime(NOW * 1000)
  const movies = [
    null,
    {},
    purchaseOf('over', 1, NOW),
    purchaseOf('paid', 2, NOW - 1),
    purchaseOf('paid', 3, NOW + 1),
    purchaseOf('paid', 4, NOW + 9),
  ]
  profileStore.setState({
    allProfiles: { payperview: { movies, channels: [purchaseOf('live', 5, NOW + 1)], series: 'no list' } },
  })
  return () => vi.useRealTimers()
})

test.each([
  [0.5, true],
  ['0,99', true],
  ['Rp 149.000', true],
  [0, false],
  ['0,00', false],
  [-1, false],
  [undefined, false],
])('a title with the price %j must be paid for: %s', (credits_purchased, isGated) => {
  expect(isPpvGated({ payperview: { enable: true, currencies: [{ credits_purchased }] } })).toBe(isGated)
})

test('a title must be paid for if it has a price in any currency', () => {
  expect(isPpvGated({ payperview })).toBe(true)
  expect(isPpvGated({ payperview: { ...payperview, enable: false } })).toBe(false)
  expect(getPricing({ payperview }, 'EUR')).toEqual({ rent: 3, purchase: 0 })
  expect(getPricing({ payperview }, 'eur')).toEqual({ rent: 0, purchase: 0 })
})

test.each([
  ['Movies', 'paid', 3],
  ['Movie', 'paid', 3],
  ['Program', 'live', 5],
  ['Movies', 'over', 0],
  ['Movies', 'live', 0],
  ['Series', 'paid', 0],
  ['Unknown', 'paid', 0],
])('the access to a title of the type %s with the id "%s" began at %i', (type, id, start) => {
  expect(payperviewStatus(type, id)).toMatchObject({ isPayPerView: start > 0, timePayPerViewStart: start })
})

test.each([
  ['Movies', { payperview }, {}, 'details'],
  ['Movies', { payperview }, { play_directly: true }, 'payment'],
  ['Movies', { payperview, _id: 'paid' }, { play_directly: true }, 'player'],
  ['Movies', { upsell: true }, {}, 'details'],
  ['Channels', { payperview }, {}, 'payment'],
  ['Channels', { payperview, upsell: true }, {}, 'upsell'],
  ['Channels', {}, { play_directly: false }, 'details'],
  ['Cams', { upsell: true }, { play_directly: false }, 'upsell'],
  ['Albums', {}, { open_mini_player: true }, 'mini'],
  ['Albums', { payperview }, { open_mini_player: true }, 'payment'],
])('a press on %s %j in a rail with %j: %s', (_contentType, item, content, opened) => {
  const target = pressTargetOf(_contentType, content)
  const gate = findClosedGate('tile', directPlayGates({ _id: 'x', _contentType, ...item }, target))
  expect(gate ?? target).toBe(opened)
})
