import { act, useEffect } from 'react'
import { afterEach, expect, test, vi } from 'vitest'
import { mount } from '../../../base/app/mount.fixture'
import type { SignInResult } from '../../../services/account/signIn/signInResult'
import { useSharedLogin } from './useSharedLogin'

const results = vi.hoisted(() => [] as SignInResult[])
vi.mock('../../../services/account/signIn/signIn', () => ({ getUserIp: async () => results.shift() }))
afterEach(() => void vi.useRealTimers())

const outage: SignInResult = { success: false, cause: 'outage', code: 'error_outage', error: 'Out of order' }
const refusal: SignInResult = {
  success: false,
  cause: 'accountRefused',
  code: 'error_credentials',
  error: 'Wrong password',
}

const outcomes: string[] = []

function Form({ isAutomatic }: { isAutomatic: boolean }) {
  const { loginUser } = useSharedLogin({ key: 'a', name: 'Login' })
  // biome-ignore lint/correctness/useExhaustiveDependencies: the component signs in once
  useEffect(() => {
    const onError = (text: string) => outcomes.push(text)
    void loginUser({ username: 'a', password: 'b', isAutomatic, onSuccess: () => outcomes.push('in'), onError })
  }, [])
  return null
}

test.each<[string, boolean, SignInResult[], string]>([
  ['an automatic sign-in during an outage succeeds once the service is back', true, [{ success: true }], 'in'],
  ['an automatic sign-in of a refused account returns the error', true, [refusal], 'Wrong password'],
  ['a manual sign-in during an outage returns the error at once', false, [], 'Out of order'],
])('%s', async (_, isAutomatic, finalResults, expected) => {
  vi.useFakeTimers()
  results.splice(0, results.length, outage, ...(isAutomatic ? [outage, outage] : []), ...finalResults)
  outcomes.length = 0
  mount(<Form isAutomatic={isAutomatic} />)
  await act(() => vi.advanceTimersByTimeAsync(60_000))
  expect(outcomes).toEqual([expected])
  expect(results).toEqual([])
})

function Page({ onRender }: { onRender: (login: ReturnType<typeof useSharedLogin>) => void }) {
  onRender(useSharedLogin({ key: 'a', name: 'Login' }))
  return null
}

test('after the viewer has cancelled an automatic sign-in, a manual one begins at once', async () => {
  vi.useFakeTimers()
  results.splice(0, results.length, outage, { success: true })
  outcomes.length = 0
  let login!: ReturnType<typeof useSharedLogin>
  mount(<Page onRender={value => (login = value)} />)
  const signIn = (name: string, isAutomatic: boolean) => {
    const note = () => outcomes.push(name)
    void login.loginUser({ username: 'a', password: 'b', isAutomatic, onSuccess: note, onError: note })
  }
  await act(async () => signIn('automatic', true))
  await act(async () => {
    login.cancel()
    signIn('manual', false)
  })
  await act(() => vi.advanceTimersByTimeAsync(60_000))
  expect([outcomes, login.loading]).toEqual([['manual'], false])
})
