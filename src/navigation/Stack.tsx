// Draws the pages of a stack over each other. What is covered stays as it was, hidden and silent, and gets its focus
// back when it shows again.
import { memo, Suspense, useLayoutEffect, useMemo, useRef } from 'react'
import { CoveredContext, RouteContext, useCovered } from '../app/routes/page'
import type { Route, RouteState } from '../app/routes/routeTree'
import { screenOf } from '../app/routes/screenRegistry'
import { useContainer } from '../focus/containers'
import { ErrorBoundary } from '../focus/ErrorBoundary'
import { returnFocus, settleSoon } from '../focus/focus'
import { View } from '../focus/primitives'
import { LoadingPage } from './LoadingPage'
import { PageFailure } from './PageFailure'
import './stack.css'

export function Stack({ state }: { state: RouteState }) {
  return (
    <View style={{ flex: 1 }}>
      {state.routes.map((route, index) => (
        <Scene key={route.key} route={route} isOnTop={index === state.index} />
      ))}
    </View>
  )
}

const Scene = memo(function Scene({ route, isOnTop }: { route: Route; isOnTop: boolean }) {
  const isCovered = useCovered() || !isOnTop
  const element = useRef<HTMLDivElement>(null)
  const container = useContainer(element, {}, { layer: 0 })
  const wasCovered = useRef(false)
  useLayoutEffect(() => {
    if (!isOnTop) settleSoon()
    else if (wasCovered.current) returnFocus(container)
    wasCovered.current = !isOnTop
  }, [isOnTop, container])

  // Drawn again only for a change of its route, not for being covered or shown. The menu's route changes with each page
  // inside it, which must not reach the covered ones.
  const page = useMemo(() => {
    const Screen = screenOf(route.name)
    return (
      <RouteContext value={route.state ? undefined : route}>
        <ErrorBoundary place="page" resetKey={route} fallback={error => <PageFailure error={error} />}>
          <Suspense fallback={<LoadingPage />}>{Screen && <Screen route={route} />}</Suspense>
        </ErrorBoundary>
      </RouteContext>
    )
  }, [route])
  return (
    <View ref={element} className="scene" dataSet={{ background: isOnTop ? undefined : 'covered', route: route.name }}>
      <CoveredContext value={isCovered}>{page}</CoveredContext>
    </View>
  )
})
