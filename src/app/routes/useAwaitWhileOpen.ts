import { useCallback, useLayoutEffect, useRef } from 'react'
import { useIsCovered } from './page'

/**
 * What a dialog has begun ends with it. It awaits `whileOpen(answer)`: that goes on once the dialog is in front, and never
 * when it has been closed meanwhile. What is paid for or stored isn't to wait for that.
 */
export function useAwaitWhileOpen(isOpen = true): <Answer>(answer: Promise<Answer>) => Promise<Answer> {
  const isCovered = useIsCovered()
  /** Of this opening: what has its answer, but another page covers the dialog. */
  const answered = useRef<(() => void)[]>(undefined)
  const isInFront = useRef(false)
  useLayoutEffect(() => {
    if (!isOpen) return
    answered.current = []
    return () => {
      answered.current = undefined
    }
  }, [isOpen])
  useLayoutEffect(() => {
    isInFront.current = !isCovered
    if (!isCovered) for (const goOn of answered.current?.splice(0) ?? []) goOn()
  }, [isCovered])

  return useCallback(answer => {
    const own = answered.current
    return new Promise((resolve, reject) => {
      const settle = (goOn: () => void) => {
        if (!own || own !== answered.current) return
        if (isInFront.current) goOn()
        else own.push(goOn)
      }
      answer.then(
        value => settle(() => resolve(value)),
        error => settle(() => reject(error)),
      )
    })
  }, [])
}
