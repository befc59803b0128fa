import { act, type ReactNode } from 'react'
import { createRoot } from 'react-dom/client'
import { onTestFinished, vi } from 'vitest'

/** For components that render no elements. */
export function mount(children: ReactNode): () => void {
  vi.stubGlobal('IS_REACT_ACT_ENVIRONMENT', true)
  const globals = { HTMLIFrameElement: class {}, document: new EventTarget(), setTimeout }
  vi.stubGlobal('window', Object.assign(new EventTarget(), globals))
  const page = Object.assign(new EventTarget(), { nodeType: 1, tagName: 'DIV', ownerDocument: null })
  const root = createRoot(page as unknown as Element)
  const unmount = () => act(() => root.unmount())
  act(() => root.render(children))
  onTestFinished(unmount)
  return unmount
}
