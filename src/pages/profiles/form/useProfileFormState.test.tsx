import { act } from 'react'
import { beforeEach, expect, test, vi } from 'vitest'
import { mount } from '../../../base/app/mount.fixture'
import { ScreenNames } from '../../../base/app/routes/screenNames'
import { profileStore } from '../../../base/app/stores/profileStore'
import { isRightCode } from '../../../services/profiles/parentalLock'
import { type ProfileFormState, useProfileFormState } from './useProfileFormState'

const updateProfile = vi.hoisted(() => vi.fn())
vi.mock('../../../services/profiles/allProfiles', async importOriginal => ({
  ...(await importOriginal<object>()),
  updateProfile,
}))

let form: ProfileFormState | undefined

beforeEach(() => {
  form = undefined
})

function Form() {
  const state = useProfileFormState({ key: 'form', name: ScreenNames.Profile_Edit, params: { profileId: 'a' } })
  form = state
  return null
}

const CODES = ['1111', '2222', '3333', '6092', '2468']

/** The codes that the open question accepts, or "free" if none is open. */
function rightCodes(): string {
  const { level, profiles } = form!.codeQuestion ?? {}
  return level === undefined ? 'free' : CODES.filter(code => isRightCode(code, level, profiles)).join(' ')
}

test.each([
  [undefined, '6092'],
  ['1111', '1111'],
])('locking a profile with the code %s requires %s, or the code that was just entered', (code, known) => {
  profileStore.getState().setAllProfiles({ profiles: [{ id: 'a', name: 'Anna', code }] })
  mount(<Form />)
  act(() => form!.pressLock())
  expect(rightCodes()).toBe(known)
  act(() => form!.set({ code: '2468' }))
  act(() => form!.pressLock())
  expect(rightCodes()).toBe('2468')
})

const MOTHER = { id: 'p', name: 'Pia', code: '1111', parental: { index: 4 } }
const FATHER = { id: 'b', name: 'Ben', code: '6092', parental: { index: 4 } }
const TEEN = { id: 'c', name: 'Cleo', code: '3333', parental: { index: 2 } }

test('a child cannot raise its own age level', () => {
  const child = { id: 'a', name: 'Anna', code: '2222', parental: { index: 1 } }
  profileStore.getState().setAllProfiles({ profiles: [MOTHER, child] })
  mount(<Form />)
  act(() => form!.setAge(4))
  act(() => form!.handleSubmit())
  expect(rightCodes()).toBe('1111')
  expect(updateProfile).not.toHaveBeenCalled()
  act(() => form!.codeQuestion!.setParentalApproved(true))
  expect(updateProfile).toHaveBeenCalledWith('a', { parental: { index: 4 } })
})

test("locking a child's profile with the default code does not unlock a higher age level", () => {
  const child = { id: 'a', name: 'Anna', code: '6092', locked: true, parental: { index: 1 } }
  profileStore.getState().setAllProfiles({ profiles: [MOTHER, child] })
  mount(<Form />)
  act(() => form!.setAge(2))
  act(() => form!.handleSubmit())
  expect(rightCodes()).toBe('1111')
})

test.each([
  ['that code or the other parent’s', MOTHER, { ...FATHER, code: '2222' }, '1111', '1111 2222'],
  ['that code', MOTHER, FATHER, '1111', '1111'],
  ['the other parent’s, if the profile has none', FATHER, MOTHER, '', '1111'],
  ['no code, if nobody has chosen one', FATHER, { ...FATHER, id: 'e' }, '', 'free'],
  ['no code, if the profile was unlocked before', { ...MOTHER, locked: true }, FATHER, '1111', 'free'],
])("the form shows a profile's code to whoever knows %s", (_, edited, other, code, keys) => {
  profileStore.getState().setAllProfiles({ profiles: [{ ...edited, id: 'a' }, other, TEEN] })
  mount(<Form />)
  const { askForCode } = form!
  if (askForCode) act(askForCode)
  expect([form!.values.code, rightCodes()]).toEqual([code, keys])
  if (askForCode) act(() => form!.codeQuestion!.setParentalApproved(true))
  expect(form!.askForCode).toBeUndefined()
})

test('deleting a profile with its own code requires that code', () => {
  profileStore.getState().setAllProfiles({ profiles: [{ ...MOTHER, id: 'a' }, FATHER, TEEN] })
  mount(<Form />)
  act(() => form!.askToDelete())
  expect([rightCodes(), form!.isDeleting]).toEqual(['1111', false])
  act(() => form!.codeQuestion!.setParentalApproved(true))
  expect(form!.isDeleting).toBe(true)
})
