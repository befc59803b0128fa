// What React keeps from being drawn again must still follow the window's size, the language and texts that come late.
import * as React from 'react'
import { createFreezableContext, useFreezableContext } from './freezableContext'

/** What a page and its parts are drawn for. Another value draws them again, and builds nothing anew. */
export const LayoutVersionContext = createFreezableContext('')

export const useLayoutVersion = (): string => useFreezableContext(LayoutVersionContext)

/** React's own, for all that draws something: whatever its props, another size or language draws it again. */
export const memo = ((Component: React.FunctionComponent<object>, isSame?: () => boolean) =>
  React.memo(props => {
    useLayoutVersion()
    return Component(props)
  }, isSame)) as typeof React.memo

/** React's own, for what holds sizes or texts. */
export const useMemo: typeof React.useMemo = (make, deps) =>
  // biome-ignore lint/correctness/useExhaustiveDependencies: the caller names all others
  React.useMemo(make, [...deps, useLayoutVersion()])
