import { expect, test } from 'vitest'
import { appStore } from '../../../base/app/stores/appStore'
import { checkMaxDays } from './recordingWindow'

test.each([
  [7, 7, 10, false],
  [7, 8, 10, true],
  [7, 7, 7.8, true],
  [7, 7, -1, true],
  [undefined, 0, 2, false],
  [undefined, undefined, 2, true],
])(
  'guide retention %s days, catch-up %s days: whether a programme in %d days can be recorded is %s',
  (epg_retention, catchuptv_days, days, allowed) => {
    appStore.setState({ product: { settings: { epg_retention } } })
    expect(checkMaxDays({ interactivetv: { catchuptv_days } }, { s: Date.now() / 1000 + days * 86_400 + 60 })).toBe(
      allowed,
    )
  },
)
