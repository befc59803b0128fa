import { act } from 'react'
import { beforeEach, expect, test } from 'vitest'
import { mount } from '../../app/mount.fixture'
import { ScreenNames } from '../../app/routes/screenNames'
import { profileStore } from '../../app/stores/profileStore'
import { isRightCode } from '../service/parentalLock'
import { type ProfileFormState, useProfileFormState } from './useProfileFormState'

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
  expect(isRightCode(form!.values.code, form!.codeHolders)).toBe(true)
  expect(isRightCode('0000', form!.codeHolders)).toBe(false)
  act(() => form!.set({ code: '2468' }))
  expect(['2468', '0000'].map(entered => isRightCode(entered, form!.codeHolders))).toEqual([true, false])
})
