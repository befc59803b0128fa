// Draws the pages of a stack over each other. What is covered stays as it was, hidden and silent, and gets its focus
// back when it shows again.
import { memo, Suspense, useLayoutEffect, useRef } from 'react'
import { CoveredContext, RouteContext, useCovered } from '../app/covered'
import type { Route, RouteState } from '../app/routeTree'
import { screenOf } from '../app/screenRegistry'
import { useContainer } from '../focus/containers'
import { returnFocus } from '../focus/focus'
import { View } from '../focus/primitives'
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
  const container = useContainer(element, {})
  const wasCovered = useRef(false)
  useLayoutEffect(() => {
    if (isOnTop && wasCovered.current) returnFocus(container)
    wasCovered.current = !isOnTop
  }, [isOnTop, container])

  const Screen = screenOf(route.name)
  return (
    <View ref={element} className="scene" dataSet={{ background: isOnTop ? undefined : 'covered', route: route.name }}>
      <CoveredContext value={isCovered}>
        <RouteContext value={route}>
          <Suspense fallback={null}>{Screen && <Screen route={route} />}</Suspense>
        </RouteContext>
      </CoveredContext>
    </View>
  )
})
