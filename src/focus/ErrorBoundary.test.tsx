import { act } from 'react'
import { expect, test, vi } from 'vitest'
import { CodeLoadError } from '../app/lazyCode/codeLoadError'
import { mount } from '../app/mount.fixture'
import { Navigation, startNavigation } from '../app/routes/navigation'
import { ScreenNames } from '../app/routes/screenNames'
import { ErrorBoundary } from './ErrorBoundary'

let fault: Error | undefined
const drawn = vi.fn()

function Bar() {
  if (fault) throw fault
  drawn()
  return null
}

test.each([
  ['code did not come', true, new CodeLoadError('503')],
  ['drawing failed', false, new Error('Broken')],
])('an overlay whose %s is tried again with the next page: %s', (_, isTriedAgain, given) => {
  for (const name of ['error', 'warn'] as const) vi.spyOn(console, name).mockImplementation(() => {})
  startNavigation(ScreenNames.Home)
  fault = given
  drawn.mockClear()
  mount(
    <ErrorBoundary place="overlay">
      <Bar />
    </ErrorBoundary>,
  )
  fault = undefined
  expect(drawn).not.toHaveBeenCalled()
  act(() => Navigation.navigate(ScreenNames.Search))
  expect(drawn.mock.calls.length > 0).toBe(isTriedAgain)
  vi.restoreAllMocks()
})
