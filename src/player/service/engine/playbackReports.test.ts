import { beforeAll, expect, onTestFinished, test, vi } from 'vitest'
import { registerAdapters } from '../../../content/adapters/registerAdapters'
import { Reporting } from '../../../diagnostics/service/reports/Reporting'
import { startViewing } from './playbackReports'

beforeAll(registerAdapters)

test.each([
  ['Channels', true],
  ['CatchupTV', false],
  ['Movies', false],
])('a viewing of %s is reported as live: %s', (contentType, isLive) => {
  vi.useFakeTimers()
  onTestFinished(() => void vi.useRealTimers())
  const sendReport = vi.spyOn(Reporting, 'sendReport').mockImplementation(() => {})
  const content = {
    contentType: 'Movie',
    mainType: 'Movies',
    id: 'a',
    name: 'A',
    subname: '',
    image: '',
    provider: '',
  } as const
  const end = startViewing({ currentTime: 5, duration: 9 }, { url: '/a', type: '', contentType }, content, 3)
  vi.advanceTimersByTime(5000)
  end()
  expect(sendReport).toHaveBeenCalledWith('watched', expect.objectContaining({ isLive }))
})
