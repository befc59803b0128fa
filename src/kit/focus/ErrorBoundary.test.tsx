import { act } from 'react'
import { expect, onTestFinished, test, vi } from 'vitest'
import { CodeLoadError } from '../../base/app/lazyCode/codeLoadError'
import { mount } from '../../base/app/mount.fixture'
import { Navigation, startNavigation } from '../../base/app/routes/navigation'
import { ScreenNames } from '../../base/app/routes/screenNames'
import { contentStore } from '../../base/app/stores/contentStore'
import { ErrorBoundary } from './ErrorBoundary'

let error: Error | undefined
const rendered = vi.fn()

function Bar() {
  if (error) throw error
  rendered()
  return null
}

const openPage = () => Navigation.push(ScreenNames.Search)
const loadCatalogue = () =>
  contentStore.setState(({ dataLoadedTimestamp }) => ({ dataLoadedTimestamp: dataLoadedTimestamp + 1 }))

test.each([
  ['the next page', 'code did not load', new CodeLoadError('503'), openPage],
  ['the next page', 'rendering failed', new Error('Broken'), openPage],
  ['a new catalogue', 'rendering failed', new Error('Broken'), loadCatalogue],
])('%s retries a component whose %s', (_, _reason, failure, triggerRetry) => {
  for (const name of ['error', 'warn'] as const) vi.spyOn(console, name).mockImplementation(() => {})
  onTestFinished(() => void vi.restoreAllMocks())
  startNavigation(ScreenNames.Home)
  error = failure
  rendered.mockClear()
  mount(
    <ErrorBoundary level="overlay">
      <Bar />
    </ErrorBoundary>,
  )
  act(triggerRetry)
  error = undefined
  expect(rendered).not.toHaveBeenCalled()
  act(triggerRetry)
  expect(rendered).toHaveBeenCalled()
})
