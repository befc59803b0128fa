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

test.each([undefined, '1234'])('a profile with the code %s is locked with the one that its form shows', code => {
  profileStore.getState().setAllProfiles({ profiles: [{ id: 'a', name: 'Anna', code }] })
  mount(<Form />)
  const opensLock = (entered: string) => {
    act(() => form!.pressLock())
    return isRightCode(entered, form!.codeQuestion!.profile)
  }
  expect([form!.values.code, '0000'].map(opensLock)).toEqual([true, false])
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
