/*
 * Pins each meaning to sample statuses, among them the exceptions: 408 and 429 are outages, as is
 * 0, no response.
 */
import { expect, test } from 'vitest'
import { meaningOfStatus, type ResponseMeaning } from './responseMeaning'

test.each<[ResponseMeaning, number[]]>([
  ['ok', [200, 204, 206]],
  ['outage', [0, 408, 429, 500, 502, 503, 504]],
  ['refused', [400, 401, 403, 409, 422]],
  ['gone', [404, 410]],
])('the meaning "%s" belongs to the statuses %j', (meaning, statuses) => {
  expect(statuses.map(meaningOfStatus)).toEqual(statuses.map(() => meaning))
})
