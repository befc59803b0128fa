import { act } from 'react'
import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { mount } from '../mount.fixture'

beforeEach(() => {
  vi.resetModules()
  vi.useFakeTimers()
})
afterEach(() => void vi.useRealTimers())

/** Draws two texts in a window of this size, and tells what the sizes of both are. */
async function open(PLATFORM: string, device: object, width: number, height: number) {
  const page = Object.assign(new EventTarget(), { PLATFORM })
  const give = (innerWidth: number, innerHeight: number) => {
    for (const one of [page, window]) Object.assign(one, { innerWidth, innerHeight })
  }
  vi.stubGlobal('window', page)
  give(width, height)
  const { deviceStore } = await import('../stores/deviceStore')
  const { LayoutVersionProvider } = await import('./windowDimensions')
  const { memo } = await import('./layoutMemo')
  const { s } = await import('./sizes')
  const { useUiStore, uiStore } = await import('../stores/uiStore')
  deviceStore.setState(device)
  const drawn: Record<string, number[]> = { title: [], button: [] }
  const note = (name: string) => drawn[name]!.push(Math.round(s(100)))
  const Title = memo(() => void note('title'))
  const Button = memo(() => {
    useUiStore(state => state.categoryEditTimestamp)
    note('button')
  })
  mount(
    <LayoutVersionProvider>
      <Title />
      <Button />
    </LayoutVersionProvider>,
  )
  give(width, height)
  return {
    drawn,
    resize: (width: number, height: number, restsMs = 0) =>
      act(() => {
        give(width, height)
        page.dispatchEvent(new Event('resize'))
        vi.advanceTimersByTime(restsMs)
      }),
    changeButton: () => act(() => uiStore.setState({ categoryEditTimestamp: Math.random() })),
    changeFullScreen: () => act(() => void window.document.dispatchEvent(new Event('fullscreenchange'))),
  }
}

test('a browser page is drawn again once its window rests, and at once for a film in full screen', async () => {
  const { drawn, resize, changeButton, changeFullScreen } = await open('web', {}, 960, 540)
  resize(1200, 675, 200)
  resize(1440, 810, 200)
  // What changes meanwhile has the size of its page.
  changeButton()
  expect(drawn).toEqual({ title: [100], button: [100, 100] })
  resize(1440, 810, 300)
  expect(drawn).toEqual({ title: [100, 150], button: [100, 100, 150] })
  resize(1920, 1080)
  changeFullScreen()
  expect(drawn.title?.at(-1)).toBe(200)
})

test.each([
  ['a phone', 'android', {}],
  ['a phone browser', 'web', { isPwa: true }],
])('what %s draws while it is held sideways is as large as the rest of its page', async (_, platform, device) => {
  const { drawn, resize, changeButton } = await open(platform, device, 412, 839)
  resize(839, 350)
  changeButton()
  resize(412, 839)
  expect(drawn).toEqual({ title: [100], button: [100, 100] })
})
