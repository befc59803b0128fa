import { createHmac } from 'node:crypto'
import { expect, test } from 'vitest'
import { partnerFormFields } from './partnerForm'

test('the signature is computed from encoded values, but the form contains the plain ones', () => {
  const device = { uniqueId: 'a:b', name: "Anna's TV" }
  const fields = partnerFormFields({ callbackUrl: 'https://tv.example', salt: 'key' }, device)
  const signed =
    "responseType=code&returnUrl=https%3A%2F%2Ftv.example%2Fevergent&deviceType=android&deviceId=a%3Ab&deviceName=Anna's%20TV&deviceNo=a:b"
  expect(fields).toEqual({
    responseType: 'code',
    returnUrl: 'https://tv.example/evergent',
    deviceType: 'android',
    deviceId: 'a:b',
    deviceName: "Anna's TV",
    deviceNo: 'a:b',
    signature: createHmac('sha512', 'key').update(signed).digest('hex'),
  })
  expect(partnerFormFields({}, device).returnUrl).toBe('/evergent')
})
