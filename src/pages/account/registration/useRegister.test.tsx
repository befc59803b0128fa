import { act } from 'react'
import { expect, test, vi } from 'vitest'
import { mount } from '../../../base/app/mount.fixture'
import { appStore } from '../../../base/app/stores/appStore'
import { requiredUsernameField } from '../../../services/account/signInMethods/registration'
import { useRegister } from './useRegister'

let rules: ReturnType<typeof useRegister>['rules']

function Form() {
  rules = useRegister().rules
  return null
}

test("a guest's cart, which requires no user name, is replaced by the cart for registrations", async () => {
  vi.stubGlobal('fetch', async (address: string) =>
    Response.json(address.includes('free_cart.json') ? { customer: { mandatory_email: true } } : {}),
  )
  appStore.setState({
    cart: { customer: { mandatory_email: false } },
    application: { settings: { register_cart: { id: 'free' } } },
  })
  mount(<Form />)
  await act(() => vi.waitFor(() => expect(appStore.getState().cart.customer).toEqual({ mandatory_email: true })))
  expect(rules && requiredUsernameField(rules)).toBe('email')
})
