import { act } from 'react'
import { beforeEach, expect, test, vi } from 'vitest'
import { mount } from '../../app/mount.fixture'
import { ScreenNames } from '../../app/routes/screenNames'
import { profileStore } from '../../app/stores/profileStore'
import { isRightCode } from '../service/parentalLock'
import { type ProfileFormState, useProfileFormState } from './useProfileFormState'

const changeProfile = vi.hoisted(() => vi.fn())
vi.mock('../service/allProfiles', async importOriginal => ({ ...(await importOriginal<object>()), changeProfile }))

let form: ProfileFormState | undefined

beforeEach(() => {
  form = undefined
})

function Form() {
  const state = useProfileFormState({ key: 'form', name: ScreenNames.Profile_Edit, params: { profileId: 'a' } })
  form = state
  return null
}

test.each([
  [undefined, '6092'],
  ['1234', '1234'],
])('a profile with the code %s is locked with %s, or with the one that was just chosen', (code, known) => {
  profileStore.getState().setAllProfiles({ profiles: [{ id: 'a', name: 'Anna', code }] })
  mount(<Form />)
  const opensLock = (entered: string) => {
    act(() => form!.pressLock())
    return isRightCode(entered, form!.codeQuestion!.profile)
  }
  expect([known, '0000'].map(opensLock)).toEqual([true, false])
  act(() => form!.set({ code: '2468' }))
  expect(['2468', '0000'].map(opensLock)).toEqual([true, false])
})

test('a child gives itself no higher age', () => {
  const parent = { id: 'p', name: 'Pia', code: '1111', locked: true, parental: { index: 4 } }
  const child = { id: 'a', name: 'Anna', code: '2222', parental: { index: 1 } }
  profileStore.getState().setAllProfiles({ profiles: [parent, child] })
  mount(<Form />)
  act(() => form!.setAge(4))
  act(() => form!.handleSubmit())
  expect(form!.codeQuestion?.profile).toEqual([parent])
  expect(changeProfile).not.toHaveBeenCalled()
  act(() => form!.codeQuestion!.setParentalApproved(true))
  expect(changeProfile).toHaveBeenCalledWith('a', { parental: { index: 4 } })
})

const MOTHER = { id: 'a', name: 'Anna', code: '1111', parental: { index: 4 } }
const FATHER = { id: 'b', name: 'Ben', code: '6092', parental: { index: 4 } }
const TEEN = { id: 'c', name: 'Cleo', code: '3333', parental: { index: 2 } }

test.each([
  ['that and her husband’s', MOTHER, { ...FATHER, code: '2222' }, '1111', '1111 2222'],
  ['that alone', MOTHER, FATHER, '1111', '1111'],
  ['the code that all begin with, and his wife’s', { ...FATHER, id: 'a' }, { ...MOTHER, id: 'b' }, '', '1111 6092'],
  ['nothing, as nobody has chosen one', { ...FATHER, id: 'a' }, FATHER, '', 'free'],
  ['nothing, as its lock was opened before', { ...MOTHER, locked: true }, FATHER, '1111', 'free'],
])('the form shows the code of a profile to whoever knows %s', (_, edited, other, code, keys) => {
  profileStore.setState({ currentProfile: TEEN })
  profileStore.getState().setAllProfiles({ profiles: [edited, other, TEEN] })
  mount(<Form />)
  const { askForCode } = form!
  if (askForCode) act(askForCode)
  const right = ['1111', '2222', '3333', '6092'].filter(entered => isRightCode(entered, form!.codeQuestion?.profile))
  expect([form!.values.code, askForCode ? right.join(' ') : 'free']).toEqual([code, keys])
  if (askForCode) act(() => form!.codeQuestion!.setParentalApproved(true))
  expect(form!.askForCode).toBeUndefined()
})
