// Renders the open pages on top of each other. Covered pages stay mounted, but hidden.
import { type RefObject, Suspense, useLayoutEffect, useRef } from 'react'
import { FreezeLayout } from '../../base/app/layout/FreezeLayout'
import { memo } from '../../base/app/layout/layoutMemo'
import { CoveredContext, RouteContext, useIsCovered } from '../../base/app/routes/page'
import type { Route, RouteState } from '../../base/app/routes/routeTree'
import { getScreenComponent } from '../../base/app/routes/screenRegistry'
import { useContainer } from '../../kit/focus/containers'
import { ErrorBoundary } from '../../kit/focus/ErrorBoundary'
import { restorePageFocus, scheduleFocusUpdate } from '../../kit/focus/focus'
import { View } from '../../kit/focus/primitives'
import { LoadingPage } from './LoadingPage'
import { PageFailure } from './PageFailure'
import { playTransition } from './pageTransition'
import './stack.css'

export function Stack({ state }: { state: RouteState }) {
  const element = useRef<HTMLDivElement>(null)
  usePageTransition(state, element)
  useRestyling(element)
  return (
    <View ref={element} style={{ flex: 1, overflow: 'hidden' }}>
      {state.routes.map((route, index) => (
        <Scene key={route.key} route={route} isOnTop={index === state.index} />
      ))}
    </View>
  )
}

function usePageTransition(state: RouteState, stack: RefObject<HTMLElement | null>): void {
  const lastState = useRef(state)
  const endTransition = useRef<() => void>(undefined)
  useLayoutEffect(() => {
    const before = lastState.current
    lastState.current = state
    const from = before.routes[before.index]
    const to = state.routes[state.index]
    const scenes = stack.current?.children
    const page = scenes?.[state.index]
    if (!from || !to || !page || from.key === to.key) return
    endTransition.current?.()
    const change = { from: from.name, to: to.name, isReturn: before.routes.some(({ key }) => key === to.key) }
    endTransition.current = playTransition(change, page, scenes[state.routes.findIndex(({ key }) => key === from.key)])
  }, [state, stack])
}

/**
 * Makes the browser update the styles of the pages whenever the stack renders. Chromium can otherwise leave a returning
 * page invisible, if a stylesheet has just loaded.
 */
function useRestyling(stack: RefObject<HTMLElement | null>): void {
  useLayoutEffect(() => {
    const style = stack.current?.style
    // Both values mean no delay: with one, a returning page would stay invisible for a frame, and the browser couldn't
    // focus its controls.
    if (style) style.transitionDelay = style.transitionDelay ? '' : '0s'
  })
}

const Scene = memo(function Scene({ route, isOnTop }: { route: Route; isOnTop: boolean }) {
  const isCovered = useIsCovered() || !isOnTop
  const element = useRef<HTMLDivElement>(null)
  const container = useContainer(element, {}, { layer: 0 })
  const wasCovered = useRef(false)
  useLayoutEffect(() => {
    if (!isOnTop) scheduleFocusUpdate()
    else if (wasCovered.current) restorePageFocus(container)
    wasCovered.current = !isOnTop
  }, [isOnTop, container])
  return (
    <View
      ref={element}
      role={route.state ? undefined : 'main'}
      className="scene"
      dataSet={{ background: isOnTop ? undefined : 'covered', route: route.name }}
    >
      <FreezeLayout isFrozen={isCovered}>
        <CoveredContext value={isCovered}>
          <Page route={route} />
        </CoveredContext>
      </FreezeLayout>
    </View>
  )
})

// Menus don't provide their route: it changes with each page inside them, which could re-render the covered pages.
const Page = memo(function Page({ route }: { route: Route }) {
  const Screen = getScreenComponent(route.name)
  return (
    <RouteContext value={route.state ? undefined : route}>
      <ErrorBoundary level="page" fallback={error => <PageFailure error={error} />}>
        <Suspense fallback={<LoadingPage />}>{Screen && <Screen route={route} />}</Suspense>
      </ErrorBoundary>
    </RouteContext>
  )
})
