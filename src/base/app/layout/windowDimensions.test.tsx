import { act } from 'react'
import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { mount } from '../mount.fixture'

beforeEach(() => {
  vi.resetModules()
  vi.useFakeTimers()
})
afterEach(() => void vi.useRealTimers())

/** Renders two components in a window of this size, and records the size of 100 design units at each render. */
async function open(PLATFORM: string, device: object, width: number, height: number) {
  const page = Object.assign(new EventTarget(), { PLATFORM })
  const setWindowSize = (innerWidth: number, innerHeight: number) => {
    for (const one of [page, window]) Object.assign(one, { innerWidth, innerHeight })
  }
  vi.stubGlobal('window', page)
  setWindowSize(width, height)
  const { deviceStore } = await import('../stores/deviceStore')
  const { LayoutVersionProvider } = await import('./windowDimensions')
  const { memo } = await import('./layoutMemo')
  const { s } = await import('./sizes')
  const { useUiStore, uiStore } = await import('../stores/uiStore')
  deviceStore.setState(device)
  const renders: Record<string, number[]> = { title: [], button: [] }
  const record = (name: string) => renders[name]!.push(Math.round(s(100)))
  const Title = memo(() => void record('title'))
  const Button = memo(() => {
    useUiStore(state => state.categoryEditTimestamp)
    record('button')
  })
  mount(
    <LayoutVersionProvider>
      <Title />
      <Button />
    </LayoutVersionProvider>,
  )
  setWindowSize(width, height)
  return {
    renders,
    resize: (width: number, height: number, waitMs = 0) =>
      act(() => {
        setWindowSize(width, height)
        page.dispatchEvent(new Event('resize'))
        vi.advanceTimersByTime(waitMs)
      }),
    changeButton: () => act(() => uiStore.setState({ categoryEditTimestamp: Math.random() })),
    changeFullScreen: () => act(() => void window.document.dispatchEvent(new Event('fullscreenchange'))),
  }
}

test('a browser page re-renders once its window keeps its size, but immediately for full screen', async () => {
  const { renders, resize, changeButton, changeFullScreen } = await open('web', {}, 960, 540)
  resize(1200, 675, 200)
  resize(1440, 810, 200)
  // A component that renders meanwhile uses the old size, like the rest of its page.
  changeButton()
  expect(renders).toEqual({ title: [100], button: [100, 100] })
  resize(1440, 810, 300)
  expect(renders).toEqual({ title: [100, 150], button: [100, 100, 150] })
  resize(1920, 1080)
  changeFullScreen()
  expect(renders.title?.at(-1)).toBe(200)
})

test.each([
  ['a phone', 'android', {}],
  ['a phone browser', 'web', { isPwa: true }],
])(
  'on %s in landscape, a component that re-renders keeps the size of the rest of its page',
  async (_, platform, device) => {
    const { renders, resize, changeButton } = await open(platform, device, 412, 839)
    resize(839, 350)
    changeButton()
    resize(412, 839)
    expect(renders).toEqual({ title: [100], button: [100, 100] })
  },
)
