// Renders content above the page, such as a dialog or a toast.
import { type MouseEvent, type ReactNode, useLayoutEffect, useRef, useState } from 'react'
import { createPortal } from 'react-dom'
import { useIsCovered } from '../../base/app/routes/page'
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

// The newest `OverlayHost` with that name, or else the newest root host.
const hostFor = (name: string) =>
  hosts.filter(host => host.name === name).at(-1) ?? hosts.filter(host => host.name === ROOT).at(-1)

// Moves the content to another host without remounting it.
function moveToHosts(): void {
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
    moveToHosts()
    return () => {
      hosts.splice(hosts.indexOf(host), 1)
      moveToHosts()
    }
  }, [name])
  return <div ref={element} className="overlay-host" data-overlay-host={name || 'root'} />
}

// The layer of the newest overlay.
let lastLayer = 0

const stopPropagation = (event: MouseEvent) => event.stopPropagation()
const STOPPED_EVENTS = Object.fromEntries(
  ['Click', 'ContextMenu', 'MouseDown', 'MouseMove', 'MouseUp', 'PointerDown', 'PointerMove', 'PointerUp']
    .concat(['TouchStart', 'TouchMove', 'TouchEnd', 'KeyDown', 'KeyUp', 'Focus', 'Blur', 'Wheel', 'Change', 'Input'])
    .map(name => [`on${name}`, stopPropagation]),
)

type Props = {
  /** The name of the `OverlayHost` for the content. */
  hostName?: string
  /** Called when the content has failed to render. The parent should then close the overlay. */
  onError?: () => void
  children: ReactNode
}

export function Overlay({ hostName = ROOT, onError, children }: Props) {
  const isCovered = useIsCovered()
  const [element] = useState(() => Object.assign(document.createElement('div'), { className: 'overlay' }))
  // The element that has the focus before the overlay opens. Read in the first render, because later an element inside
  // may have the focus.
  const [restoreTo] = useState(getFocusMemory)
  const [layer] = useState(() => ++lastLayer)
  const elementRef = useRef(element)
  const container = useContainer(elementRef, {}, { restoreTo, layer })

  useLayoutEffect(() => {
    const content = { hostName, element }
    contents.add(content)
    moveToHosts()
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

  // The contexts belong to the row and page around the parent component, so they are reset. React passes events from a
  // portal on to that component, so those in `STOPPED_EVENTS` end here.
  return createPortal(
    <RowMemoryContext value={undefined}>
      <ViewportOffsetContext value={undefined}>
        <div style={{ display: 'contents' }} {...STOPPED_EVENTS}>
          <ErrorBoundary level="overlay" onError={onError}>
            {children}
          </ErrorBoundary>
        </div>
      </ViewportOffsetContext>
    </RowMemoryContext>,
    element,
  )
}
