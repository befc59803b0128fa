import { expect, test } from 'vitest'
import { appStore } from '../../app/stores/appStore'
import { profileStore } from '../../app/stores/profileStore'
import { checkParentalLockShouldApply, guardiansOf, isRightCode } from './parentalLock'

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

const parent = { id: 'a', code: '1111', parental: { index: 4 } }
const child = { id: 'b', code: '2222', isKidProfile: true }
const other = { id: 'c', code: '3333', parental: { index: 4 } }
const teen = { id: 'd', code: '4444', parental: { index: 2 } }
const codeless = { id: 'e', code: '' }

test.each([
  { current: parent, profile: undefined, right: ['1111'] },
  { current: parent, profile: other, right: ['1111', '3333'] },
  { current: parent, profile: [teen, other], right: ['1111', '3333', '4444'] },
  { current: child, profile: undefined, right: ['2222'] },
  { current: child, profile: child, right: ['2222'] },
  { current: child, profile: other, right: ['3333'] },
  { current: child, profile: [], right: [] },
  { current: teen, profile: child, right: ['2222', '4444'] },
  { current: teen, profile: other, right: ['3333'] },
  { current: codeless, profile: undefined, right: ['6092'] },
  { current: parent, profile: codeless, right: ['1111', '6092'] },
  { current: {}, profile: undefined, right: [] },
  { current: {}, profile: other, right: ['3333'] },
])('with $current watching, $profile opens to $right', ({ current, profile, right }) => {
  profileStore.setState({ currentProfile: current })
  const codes = ['', '1111', '2222', '3333', '4444', '6092']
  expect(codes.filter(code => isRightCode(code, profile))).toEqual(right)
})

// Each profile by its level; a star marks a locked one.
test.each<[household: string, level: number, changed: string | undefined, guardians: string]>([
  ['4 2 1', 4, undefined, ''],
  ['4* 2 1', 4, undefined, '4*'],
  ['4* 4 1', 4, undefined, ''],
  ['4* 3* 1', 3, undefined, '4* 3*'],
  ['4* 2 1', 2, undefined, ''],
  ['4* 2 1', 3, '2', '4*'],
  ['4* 2 1', 2, '2', ''],
  ['4* 2 1', 1, '2', ''],
  // Nobody may see as much.
  ['3* 1', 4, undefined, '3*'],
  ['3* 1', 4, '3*', ''],
  ['3 1', 4, '1', ''],
  ['', 4, undefined, ''],
])('in the household "%s", level %i for "%s" takes a code of "%s"', (household, level, changed, guardians) => {
  const profiles = household.split(' ').flatMap(id => {
    return id ? { id, locked: id.endsWith('*'), parental: { index: Number.parseInt(id, 10) } } : []
  })
  profileStore.getState().setAllProfiles({ profiles })
  const found = guardiansOf(
    level,
    profiles.find(({ id }) => id === changed),
  )
  expect(found.map(({ id }) => id).join(' ')).toBe(guardians)
})
