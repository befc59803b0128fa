import { useCallback, useLayoutEffect, useRef } from 'react'
import { useIsCovered } from './page'

/**
 * Returns a function that limits a request to the lifetime of the calling dialog or page: its promise settles once the
 * caller is in front, and never if the caller was closed meanwhile.
 */
export function useAwaitWhileOpen(isOpen = true): <Result>(request: Promise<Result>) => Promise<Result> {
  const isCovered = useIsCovered()
  /** Callbacks of settled requests, which wait while another page covers the caller. */
  const waitingCallbacks = useRef<(() => void)[]>(undefined)
  const isInFront = useRef(false)
  useLayoutEffect(() => {
    if (!isOpen) return
    waitingCallbacks.current = []
    return () => {
      waitingCallbacks.current = undefined
    }
  }, [isOpen])
  useLayoutEffect(() => {
    isInFront.current = !isCovered
    if (!isCovered) for (const callback of waitingCallbacks.current?.splice(0) ?? []) callback()
  }, [isCovered])

  return useCallback(request => {
    const callbacks = waitingCallbacks.current
    return new Promise((resolve, reject) => {
      const settle = (callback: () => void) => {
        if (!callbacks || callbacks !== waitingCallbacks.current) return
        if (isInFront.current) callback()
        else callbacks.push(callback)
      }
      request.then(
        value => settle(() => resolve(value)),
        error => settle(() => reject(error)),
      )
    })
  }, [])
}
