import { expect, test, vi } from 'vitest'
import { registerAdapters } from '../../content/adapters/registerAdapters'
import { Reporting } from './Reporting'
import { reportDwellTime } from './useReporting'

registerAdapters()

test.each([
  ['Movies', 360, undefined],
  ['Movies', 361, 'Movie Player'],
  ['CatchupTV', 361, 'CatchupTV Player'],
  ['Recordings', 361, 'Recording Player'],
  ['Unknown', 361, 'Unknown'],
])('a player for %s that was open for %i seconds is reported as %s', (type, duration, pageType) => {
  const sent = vi.spyOn(Reporting, 'sendReport').mockReset().mockReturnValue(undefined)
  reportDwellTime(type, duration)
  expect(sent.mock.calls).toEqual(pageType ? [['page', { pageType, duration }]] : [])
})
