import { expect, test } from 'vitest'
import { s } from '../../base/app/layout/sizes'
import { appStore } from '../../base/app/stores/appStore'
import { getRailMarginBottom } from './tileMeasures'

test.each([
  ['minimal', 20],
  ['large', 52],
  ['', 36],
  [undefined, 36],
])('with the distance "%s", rails are %i design units apart', (rails_distance, margin) => {
  appStore.setState({ application: { theme: { rails_distance } } })
  expect(getRailMarginBottom()).toBe(s(margin))
})
