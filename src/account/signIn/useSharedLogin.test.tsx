import { act, useEffect } from 'react'
import { afterEach, expect, test, vi } from 'vitest'
import { mount } from '../../app/mount.fixture'
import type { SignInResult } from '../service/signIn/signInResult'
import { useSharedLogin } from './useSharedLogin'

const answers = vi.hoisted(() => [] as SignInResult[])
vi.mock('../service/signIn/signIn', () => ({ getUserIp: async () => answers.shift() }))
afterEach(() => void vi.useRealTimers())

const silence: SignInResult = { success: false, code: 'error_outage', error: 'Out of order', isUnanswered: true }
const no: SignInResult = { success: false, code: 'error_credentials', error: 'Wrong password' }

const said: string[] = []

function Form({ isAutomatic }: { isAutomatic: boolean }) {
  const { loginUser } = useSharedLogin({ key: 'a', name: 'Login' })
  // biome-ignore lint/correctness/useExhaustiveDependencies: it signs in once
  useEffect(() => {
    const onError = (text: string) => said.push(text)
    void loginUser({ username: 'a', password: 'b', isAutomatic, onSuccess: () => said.push('in'), onError })
  }, [])
  return null
}

test.each<[string, boolean, SignInResult[], string]>([
  ['a device that starts while the service is ill signs in once it is back', true, [{ success: true }], 'in'],
  ['an account that is no longer good leads to the form', true, [no], 'Wrong password'],
  ['who has just typed a password hears at once that the service is ill', false, [], 'Out of order'],
])('%s', async (_, isAutomatic, last, expected) => {
  vi.useFakeTimers()
  answers.splice(0, answers.length, silence, ...(isAutomatic ? [silence, silence] : []), ...last)
  said.length = 0
  mount(<Form isAutomatic={isAutomatic} />)
  await act(() => vi.advanceTimersByTimeAsync(60_000))
  expect(said).toEqual([expected])
  expect(answers).toEqual([])
})
