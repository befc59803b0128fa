import { expect, test, vi } from 'vitest'
import { remainingAccess, remainingAccessText } from './remainingAccess'

vi.mock('../../base/app/texts/texts', () => ({ getTranslation: (key: string) => key }))

const HOUR = 3600

test.each([
  [11, 72, '3 days remaining'],
  [13, 72, '2 days remaining'],
  [36, 48, '1 days remaining'],
  [47.9, 48, '1 days remaining'],
  [30, 168, '6 days remaining'],
  [1000, 1000 * 365 * 24, 'lifetime'],
])('%d hours after the start of an access of %d hours: %s', (elapsed, length, text) => {
  expect(remainingAccessText(remainingAccess(0, length * HOUR, elapsed * HOUR))).toBe(text)
})
