import { beforeEach, expect, test } from 'vitest'
import { appStore } from '../../base/app/stores/appStore'
import { profileStore } from '../../base/app/stores/profileStore'
import type { Profile } from '../../base/schemas/profiles'
import {
  checkParentalLockShouldApply,
  HIGHEST_LEVEL,
  isRightCode,
  levelOfProfile,
  NO_LEVEL,
  requiredLevelToChangeAgeRating,
  requiredLevelToDeleteProfile,
  requiredLevelToEditCode,
  requiredLevelToOpen,
} from './parentalLock'

const ratings = [
  { name: '6', type: 'Older Kids 7+' },
  { name: '12', type: 'Teens 13+' },
  { name: '18', type: 'Adults 18+' },
  { name: 'odd', type: 'Nobody' },
]
beforeEach(() => appStore.setState({ application: { settings: { agerating: { ratings } } } }))

test.each([
  { index: 1, p: '12', locked: true },
  { index: 0, p: '12', locked: true },
  { index: 2, p: '12', locked: false },
  { index: undefined, p: '12', locked: false },
  { index: 0, p: 'odd', locked: false },
  { index: 0, p: 'unknown', locked: false },
  { index: 4, p: undefined, enabled: true, locked: true },
])(
  'for level $index, a programme rated $p and an item with parental lock $enabled, the lock applies: $locked',
  ({ index, p, enabled = false, locked }) => {
    profileStore.setState({ currentProfile: { parental: { index } } })
    expect(checkParentalLockShouldApply({ parental: { enabled } }, p ? { p } : undefined)).toBe(locked)
  },
)

/** Each profile is written as its level and its code, if it has chosen one; a star marks a locked profile. */
function household(text: string): Profile[] {
  const profiles = text.split(' ').map(id => {
    const [level, code = '6092'] = id.replace('*', '').split(':')
    return { id, code, locked: id.endsWith('*'), parental: { index: Number(level) } }
  })
  profileStore.getState().setAllProfiles({ profiles })
  return profiles
}

const title = (enabled: boolean, rating?: string) => ({
  parental: { enabled, ratings: rating ? [{ iso3: 'NLD', rating }] : [] },
})

// A child may have chosen the code 1111 of a profile with the lowest level, so it must not open locked titles.
const FAMILY = '4:1357 4 2:2222 0:1111 0'

test.each<[profiles: string, opened: string, right: string, level: number]>([
  [FAMILY, 'a locked title', '1357', requiredLevelToOpen(title(true))],
  [FAMILY, 'the deletion of the account', '1357', HIGHEST_LEVEL],
  [FAMILY, 'a kids profile', '1111 1357 2222', 0],
  ['4:1357 2*', 'a locked profile without a code of its own', '1357', 2],
  ['4 2:2222', 'a locked title', '6092', requiredLevelToOpen(title(true))],
  ['4 0', 'a locked title', '6092', requiredLevelToOpen(title(true))],
  // No profile may see the required level.
  ['3:1357 0:1111', 'a locked title', '1357', requiredLevelToOpen(title(true))],
])('in the household "%s", %s opens with the codes %s', (profiles, _, right, level) => {
  household(profiles)
  const codes = ['', '1111', '1357', '2222', '6092']
  expect(codes.filter(code => isRightCode(code, level)).join(' ')).toBe(right)
})

test.each([
  [title(false, '18'), undefined, 4],
  [title(true, '12'), undefined, 2],
  [title(true, 'unknown'), undefined, 4],
  [title(false), '12', 2],
  [title(false, '6'), '12', 2],
])('%j with a programme rated %s requires a code of level %i', (item, p, level) =>
  expect(requiredLevelToOpen(item, { p })).toBe(level),
)

test.each<[profiles: string, level: number, changed: string | undefined, isRequired: boolean]>([
  // Without a code, a new profile may see as much as the one with the lowest level, but less than the one with the
  // highest.
  ['4:1357 2 1', 1, undefined, false],
  ['4:1357 2 1', 2, undefined, true],
  ['4:1357', 4, undefined, true],
  // If nobody has chosen a code, the level of an unlocked profile requires none.
  ['4 2 1', 4, undefined, false],
  ['4* 4 1', 4, undefined, false],
  ['4* 2 1', 4, undefined, true],
  ['4* 2 1', 3, '2', true],
  ['4:1357 2 1', 3, '2', true],
  ['4:1357 2 1', 2, '2', false],
  ['4:1357 2 1', 1, '2', false],
  ['3:1357 1', 4, '1', true],
  // With a lower level, the code would protect less.
  ['4:1357 4 1', 0, '4:1357', true],
])('in the household "%s", level %i for "%s" requires a code: %s', (profiles, level, changed, isRequired) => {
  const before = household(profiles).find(({ id }) => id === changed)
  const codeLevel = requiredLevelToChangeAgeRating(level, before)
  expect(codeLevel).toBe(isRequired ? Math.max(level, before ? levelOfProfile(before) : NO_LEVEL) : NO_LEVEL)
})

test.each([
  ['4:1357', '4:1357 4 1', 4],
  ['4', '4:1357 4 1', NO_LEVEL],
  // Deleting the profile with the lowest level can raise the level that a new profile may have without a code.
  ['1', '4:1357* 1', 3],
  ['1', '4:1357 2:2222 1', 2],
  ['1', '4:1357 2 1 1*', NO_LEVEL],
  ['1', '4 2 1', NO_LEVEL],
])('deleting the profile "%s" of the household "%s" requires a code of level %i', (deleted, profiles, level) =>
  expect(requiredLevelToDeleteProfile(household(profiles).find(({ id }) => id === deleted)!)).toBe(level),
)

test.each([
  ['4:1357 2:2222 1', [4, 2, NO_LEVEL]],
  // A profile's first code opens titles up to the profile's level.
  ['4:1357 4 2 1', [4, 4, 2, NO_LEVEL]],
  ['4 2 1', [NO_LEVEL, NO_LEVEL, NO_LEVEL]],
])('in the household "%s", showing and changing the codes requires codes of the levels %j', (profiles, levels) =>
  expect(household(profiles).map(requiredLevelToEditCode)).toEqual(levels),
)
