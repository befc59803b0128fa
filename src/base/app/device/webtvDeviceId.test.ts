import { expect, test } from 'vitest'
import { generateDeviceId, getWebtvDeviceId } from './webtvDeviceId'

test('a device id is a random UUID, and stays the same during a session even without storage', () => {
  expect(generateDeviceId()).toMatch(/^[0-9a-f]{8}-[0-9a-f]{4}-4[0-9a-f]{3}-[89ab][0-9a-f]{3}-[0-9a-f]{12}$/)
  expect(generateDeviceId()).not.toBe(generateDeviceId())
  expect(getWebtvDeviceId()).toBe(getWebtvDeviceId())
})
