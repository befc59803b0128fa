// Draws above the screen, from anywhere in it: dialogs, keyboards, lists of a dropdown, toasts.
import { type MouseEvent, type ReactNode, useLayoutEffect, useRef, useState } from 'react'
import { createPortal } from 'react-dom'
import { useIsCovered } from '../app/routes/page'
import { useContainer } from './containers'
import { ErrorBoundary } from './ErrorBoundary'
import { getFocusMemory, isFocusWithin, restorePageFocus } from './focus'
import { RowMemoryContext } from './lists/rowMemory'
import { BACKGROUND } from './nodes'
import { ViewportOffsetContext } from './scrolling/scrollHints'
import './overlay.css'

type Host = { name: string; element: HTMLElement }

const ROOT = ''
const hosts: Host[] = []
const contents = new Set<{ hostName: string; element: HTMLElement }>()

// The newest host of a name wins; without one, the root host takes what was meant for it.
const hostFor = (name: string) =>
  hosts.filter(host => host.name === name).at(-1) ?? hosts.filter(host => host.name === ROOT).at(-1)

// Content is moved, never drawn anew: a film that plays in it goes on.
function place(): void {
  for (const { hostName, element } of contents) {
    const host = hostFor(hostName)?.element ?? document.body
    if (element.parentElement !== host) host.append(element)
  }
}

export function OverlayHost({ name = ROOT }: { name?: string }) {
  const element = useRef<HTMLDivElement>(null)
  useLayoutEffect(() => {
    if (!element.current) return
    const host = { name, element: element.current }
    hosts.push(host)
    place()
    return () => {
      hosts.splice(hosts.indexOf(host), 1)
      place()
    }
  }, [name])
  return <div ref={element} className="overlay-host" data-overlay-host={name || 'root'} />
}

// A newer layer lies over the older ones.
let opened = 0

const stop = (event: MouseEvent) => event.stopPropagation()
const KEPT_EVENTS = Object.fromEntries(
  ['Click', 'ContextMenu', 'MouseDown', 'MouseMove', 'MouseUp', 'PointerDown', 'PointerMove', 'PointerUp']
    .concat(['TouchStart', 'TouchMove', 'TouchEnd', 'KeyDown', 'KeyUp', 'Focus', 'Blur', 'Wheel', 'Change', 'Input'])
    .map(name => [`on${name}`, stop]),
)

type Props = {
  /** The host to draw into while it is mounted. */
  hostName?: string
  /** The content has failed and shows no more: its owner should close it. */
  onError?: () => void
  children: ReactNode
}

export function Overlay({ hostName = ROOT, onError, children }: Props) {
  const isCovered = useIsCovered()
  const [element] = useState(() => Object.assign(document.createElement('div'), { className: 'overlay' }))
  // Taken while drawing, before anything inside asks for the focus.
  const [restoreTo] = useState(getFocusMemory)
  const [layer] = useState(() => ++opened)
  const held = useRef(element)
  const container = useContainer(held, {}, { restoreTo, layer })

  useLayoutEffect(() => {
    const content = { hostName, element }
    contents.add(content)
    place()
    return () => {
      contents.delete(content)
      element.remove()
    }
  }, [hostName, element])

  const hadFocus = useRef(false)
  useLayoutEffect(() => {
    if (isCovered) {
      hadFocus.current = isFocusWithin(container)
      element.setAttribute(BACKGROUND, 'covered')
    } else {
      element.removeAttribute(BACKGROUND)
      if (hadFocus.current || container.hasNewScreen) restorePageFocus(container)
      container.hasNewScreen = false
    }
  }, [isCovered, element, container])

  // What is drawn here lies in no list and no page, and its events are no business of the component that draws it.
  return createPortal(
    <RowMemoryContext value={undefined}>
      <ViewportOffsetContext value={undefined}>
        <div style={{ display: 'contents' }} {...KEPT_EVENTS}>
          <ErrorBoundary place="overlay" onError={onError}>
            {children}
          </ErrorBoundary>
        </div>
      </ViewportOffsetContext>
    </RowMemoryContext>,
    element,
  )
}
