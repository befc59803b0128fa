// Versions of React's `memo` and `useMemo` that also update when the layout version changes.
import * as React from 'react'
import { createFreezableContext, useFreezableContext } from './freezableContext'

/** Changes with the layout size, the language and the loaded texts. */
export const LayoutVersionContext = createFreezableContext('')

export const useLayoutVersion = (): string => useFreezableContext(LayoutVersionContext)

/** `React.memo` for components that render sizes or texts. */
export const memo = ((Component: React.FunctionComponent<object>, isSame?: () => boolean) =>
  React.memo(props => {
    useLayoutVersion()
    return Component(props)
  }, isSame)) as typeof React.memo

/** `React.useMemo` for values that contain sizes or texts. */
export const useMemo: typeof React.useMemo = (make, deps) =>
  // biome-ignore lint/correctness/useExhaustiveDependencies: the caller lists all other dependencies
  React.useMemo(make, [...deps, useLayoutVersion()])
