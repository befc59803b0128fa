import { beforeEach, expect, test, vi } from 'vitest'
import { appStore } from '../../../base/app/stores/appStore'
import type { Profile } from '../../../base/schemas/profiles'
import {
  canDelete,
  changedProfileSettings,
  validateProfileForm,
  valuesOfNewProfile,
  valuesOfProfile,
  withLanguage,
} from './values'

const anna: Profile = { id: 'a', name: 'Anna', code: '1234', language: 'English', subtitles: 'en', audio: 'en' }
const kid: Profile = { id: 'k', name: 'Kids', isKidProfile: true }

beforeEach(() =>
  appStore.getState().setApplication({
    settings: {
      languages: [
        { name: 'Deutsch', code: 'de' },
        { name: 'English', code: 'en' },
      ],
    },
    authentication: { profiles: { default_kids_avatar: 'kids.png' } },
  }),
)

test.each([
  ['English', 'English'],
  ['Klingon', 'Deutsch'],
])('in an application with the language %s, a new profile has the language %s', (shown, language) =>
  expect(valuesOfNewProfile(shown).language).toBe(language),
)

test("a new profile has the operator's avatar, otherwise the deployment's", () => {
  vi.stubGlobal('window', { profiles: { avatarHost: 'https://pictures.example' } })
  expect(valuesOfNewProfile('English').avatar).toMatch('https://pictures.example/')
  appStore.getState().setApplication({ authentication: { profiles: { default_avatar: '' } } })
  expect(valuesOfNewProfile('English').avatar).toMatch('https://pictures.example/')
  appStore.getState().setApplication({ authentication: { profiles: { default_avatar: 'new.png' } } })
  expect(valuesOfNewProfile('English').avatar).toBe('new.png')
  vi.unstubAllGlobals()
})

test.each([
  ['24 Hour', '24 Hour'],
  [undefined, 'AM/PM'],
])('if the operator has set the clock format %s, a new profile has %s', (clock_format, clock) => {
  appStore.getState().setApplication({ settings: { clock_format } })
  expect(valuesOfNewProfile('English').clock).toBe(clock)
})

test.each([
  ['', '12', 'parental_code_error', 'enter_name_error'],
  ['', '0000', 'enter_name_error', 'enter_name_error'],
  [' ', '12 4', 'parental_code_error', 'parental_code_error'],
  [' ', '12345', 'parental_code_error', 'parental_code_error'],
  ['Anna', '0000', undefined, undefined],
  ['Anna', '', undefined, 'parental_code_error'],
])(
  'the errors for the name "%s" and the code "%s" in a new and an existing profile are %s and %s',
  (name, code, whenNew, whenEdited) => {
    const values = { ...valuesOfNewProfile('English'), name, code }
    expect([validateProfileForm(values), validateProfileForm(values, valuesOfProfile(anna))]).toEqual([
      whenNew,
      whenEdited,
    ])
  },
)

test('a locked profile needs a code if it is new, but not if it never had one', () => {
  const values = { ...valuesOfNewProfile('English'), name: 'Cleo', locked: true }
  expect([validateProfileForm(values), validateProfileForm(values, valuesOfProfile(kid))]).toEqual([
    'parental_code_error',
    undefined,
  ])
})

test('only changed settings are written, even if the profile lacks some', () => {
  const before = valuesOfProfile(anna)
  const change = (fields: object, profile = anna, pressed?: string[]) =>
    changedProfileSettings(before, { ...before, ...fields }, profile, new Set(pressed))
  expect(change({ parental: { index: 0 } })).toEqual({})
  expect(change({ parental: { index: 0 } }, anna, ['parental', 'name'])).toEqual({ parental: { index: 0 } })
  expect(change({ name: 'Anni', parental: { index: 3 } })).toEqual({ name: 'Anni', parental: { index: 3 } })
  expect(change({ locked: true })).toEqual({ locked: true })
  expect(change({ locked: true }, { id: 'a' })).toEqual({ locked: true, code: '1234' })
  expect(change({ avatar: 'new.png' }, kid)).toEqual({ avatar: 'kids.png' })
})

test('audio and subtitles follow the language, unless the subtitles are off', () => {
  expect(withLanguage(valuesOfProfile(anna), 'Deutsch', anna)).toMatchObject({ audio: 'de', subtitles: 'de' })
  const silent = { ...anna, subtitles: '' }
  expect(withLanguage(valuesOfProfile(silent), 'Deutsch', silent)).toMatchObject({ audio: 'de', subtitles: '' })
})

test.each([
  [anna, [anna, kid], false],
  [anna, [anna, kid, { id: 'b' }], true],
  [kid, [anna, kid, { id: 'b' }], false],
  [undefined, [anna, { id: 'b' }], false],
])('the profile %o of the household %o can be deleted: %s', (profile, all, expected) =>
  expect(canDelete(profile, all)).toBe(expected),
)
