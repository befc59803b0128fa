import { act } from 'react'
import { expect, test, vi } from 'vitest'
import { mount } from '../../../base/app/mount.fixture'
import { RouteContext } from '../../../base/app/routes/page'
import type { ScrollEvent } from '../../../kit/focus/scrolling/ScrollView'
import { useRestorableScrollView } from './useRestorableScrollView'

vi.mock('../../../base/app/device/platform', async original => ({ ...(await original<object>()), isTV: () => false }))

const scrollToOffset = vi.fn()
let view: ReturnType<typeof useRestorableScrollView>

function Page() {
  view = useRestorableScrollView('Home')
  view.ref.current = { scrollToOffset } as never
  return null
}

const route = { key: 'Home-1', name: 'Home' }
const open = () =>
  mount(
    <RouteContext value={route}>
      <Page />
    </RouteContext>,
  )

test('a page that is remounted, as on a rotated tablet, restores its scroll position', () => {
  vi.stubGlobal('requestAnimationFrame', (step: () => void) => step())
  vi.stubGlobal('cancelAnimationFrame', () => {})
  const close = open()
  act(() => view.onContentSizeChange(400, 2000))
  view.onScroll({ nativeEvent: { contentOffset: { x: 0, y: 900 } } } as ScrollEvent)
  expect(scrollToOffset).not.toHaveBeenCalled()
  close()
  open()
  view.onContentSizeChange(400, 2000)
  expect(scrollToOffset).toHaveBeenCalledWith({ offset: 900 })
})
