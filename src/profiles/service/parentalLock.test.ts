import { expect, test } from 'vitest'
import { appStore } from '../../app/stores/appStore'
import { profileStore } from '../../app/stores/profileStore'
import { checkParentalLockShouldApply, isRightCode } from './parentalLock'

const ratings = [
  { name: '12', type: 'Teens 13+' },
  { name: 'odd', type: 'Nobody' },
]

test.each([
  { index: 1, p: '12', locked: true },
  { index: 0, p: '12', locked: true },
  { index: 2, p: '12', locked: false },
  { index: undefined, p: '12', locked: false },
  { index: 0, p: 'odd', locked: false },
  { index: 0, p: 'unknown', locked: false },
  { index: 4, p: undefined, enabled: true, locked: true },
])('level $index, programme $p, item locked $enabled: $locked', ({ index, p, enabled = false, locked }) => {
  appStore.setState({ application: { settings: { agerating: { ratings } } } })
  profileStore.setState({ currentProfile: { parental: { index } } })
  expect(checkParentalLockShouldApply({ parental: { enabled } }, p ? { p } : undefined)).toBe(locked)
})

const [parent, child, other] = [{ code: '1111' }, { code: '2222', isKidProfile: true }, { code: '3333' }]

test.each([
  { current: parent, profile: undefined, right: ['1111'] },
  { current: parent, profile: other, right: ['1111', '3333'] },
  { current: child, profile: undefined, right: ['2222'] },
  { current: child, profile: child, right: ['2222'] },
  { current: child, profile: other, right: ['3333'] },
  { current: {}, profile: undefined, right: [] },
])('with $current watching, $profile opens to $right', ({ current, profile, right }) => {
  profileStore.setState({ currentProfile: current })
  expect(['', '1111', '2222', '3333'].filter(code => isRightCode(code, profile))).toEqual(right)
})
