// The arrows while the strip has the focus. A held one goes on at a pace at which its cells can be read.
import { useEffect, useRef } from 'react'
import { useTVRemoteHandler } from '../../focus/moving/remote'

const REPEAT_MS = 200

type Keys = {
  /** Asked at each key. */
  isActive(): boolean
  steps: Partial<Record<string, () => void>>
  /** Each step of a held key is a sign of the viewer. */
  onRepeat(): void
}

export function useStripKeys(keys: Keys): void {
  const latest = useRef(keys)
  latest.current = keys
  const repeating = useRef<ReturnType<typeof setInterval>>(undefined)
  useEffect(() => () => clearInterval(repeating.current), [])

  useTVRemoteHandler(({ eventType, eventKeyAction }) => {
    clearInterval(repeating.current)
    const step = () => {
      const { isActive, steps } = latest.current
      if (isActive()) steps[eventType]?.()
    }
    if (eventKeyAction === 'down') step()
    else if (eventKeyAction === 'longPress' && keys.steps[eventType] && keys.isActive()) {
      repeating.current = setInterval(() => {
        // A page that covers the player takes the release of the key with it.
        if (!latest.current.isActive()) return clearInterval(repeating.current)
        step()
        latest.current.onRepeat()
      }, REPEAT_MS)
    }
  })
}
