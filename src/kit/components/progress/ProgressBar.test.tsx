import { renderToStaticMarkup } from 'react-dom/server'
import { expect, test } from 'vitest'
import { appStore } from '../../../base/app/stores/appStore'
import { ProgressBar } from './ProgressBar'

test.each([
  [true, undefined, true],
  [false, undefined, false],
  [false, true, true],
  [true, false, false],
])(
  'with `show_progress` %s in the theme and %s in the element, a bar is shown: %s',
  (show_progress, override, isShown) => {
    appStore.setState({ application: { theme: { progresses: { base: 'red', progress: 'blue', show_progress } } } })
    const overrides = override === undefined ? undefined : { show_progress: override }
    expect(renderToStaticMarkup(<ProgressBar width={10} progress={50} overrides={overrides} />) !== '').toBe(isShown)
  },
)
