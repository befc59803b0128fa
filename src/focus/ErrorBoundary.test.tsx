import { act } from 'react'
import { expect, onTestFinished, test, vi } from 'vitest'
import { CodeLoadError } from '../app/lazyCode/codeLoadError'
import { mount } from '../app/mount.fixture'
import { Navigation, startNavigation } from '../app/routes/navigation'
import { ScreenNames } from '../app/routes/screenNames'
import { contentStore } from '../app/stores/contentStore'
import { ErrorBoundary } from './ErrorBoundary'

let fault: Error | undefined
const drawn = vi.fn()

function Bar() {
  if (fault) throw fault
  drawn()
  return null
}

const openPage = () => Navigation.push(ScreenNames.Search)
const loadCatalogue = () =>
  contentStore.setState(({ dataLoadedTimestamp }) => ({ dataLoadedTimestamp: dataLoadedTimestamp + 1 }))

test.each([
  ['the next page', 'code did not come', new CodeLoadError('503'), openPage],
  ['the next page', 'drawing failed', new Error('Broken'), openPage],
  ['a new catalogue', 'drawing failed', new Error('Broken'), loadCatalogue],
])('with %s, that whose %s is tried again', (_, _fault, given, bringOccasion) => {
  for (const name of ['error', 'warn'] as const) vi.spyOn(console, name).mockImplementation(() => {})
  onTestFinished(() => void vi.restoreAllMocks())
  startNavigation(ScreenNames.Home)
  fault = given
  drawn.mockClear()
  mount(
    <ErrorBoundary place="overlay">
      <Bar />
    </ErrorBoundary>,
  )
  act(bringOccasion)
  fault = undefined
  expect(drawn).not.toHaveBeenCalled()
  act(bringOccasion)
  expect(drawn).toHaveBeenCalled()
})
