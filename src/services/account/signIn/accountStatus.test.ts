import { expect, test } from 'vitest'
import { setTranslations } from '../../../base/app/texts/texts'
import { statusRefusal } from './accountStatus'

test.each([
  [{ status: 'frozen' }, 'Unknown (status: frozen)'],
  [{}, 'Unknown'],
  [{ status: 'expired', expire: new Date(2026, 0, 1).getTime() / 1000 }, /^Over \(Since: Jan 1, 2026 /],
  [{ status: 'expired', expire: '2026-01-01' }, 'Over'],
  [{ status: 'active' }, undefined],
])('an account with %j is refused with "%s"', (user, text) => {
  const translations = { error_auth_unknown: 'Unknown', error_expired: 'Over', expired_at: 'Since' }
  setTranslations([{ language: 'English', translations }])
  const error = statusRefusal(user)?.error
  if (text instanceof RegExp) expect(error).toMatch(text)
  else expect(error).toBe(text)
})
