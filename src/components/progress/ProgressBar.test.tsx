import { renderToStaticMarkup } from 'react-dom/server'
import { expect, test } from 'vitest'
import { appStore } from '../../app/stores/appStore'
import { ProgressBar } from './ProgressBar'

test.each([
  [true, undefined, true],
  [false, undefined, false],
  [false, true, true],
  [true, false, false],
])('with %s in the theme and %s in its element a bar is drawn: %s', (show_progress, own, isDrawn) => {
  appStore.setState({ application: { theme: { progresses: { base: 'red', progress: 'blue', show_progress } } } })
  const overrides = own === undefined ? undefined : { show_progress: own }
  expect(renderToStaticMarkup(<ProgressBar width={10} progress={50} overrides={overrides} />) !== '').toBe(isDrawn)
})
