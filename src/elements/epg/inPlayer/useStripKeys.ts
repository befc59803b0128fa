// Handles the arrow keys while the programme strip has the focus.
import { useEffect, useRef } from 'react'
import { useTVRemoteHandler } from '../../../kit/focus/moving/remote'

const REPEAT_MS = 200

type Keys = {
  /** Whether the strip handles the arrow keys. */
  isActive(): boolean
  steps: Partial<Record<string, () => void>>
  onRepeat(): void
}

export function useStripKeys(keys: Keys): void {
  const latest = useRef(keys)
  latest.current = keys
  const repeatTimer = useRef<ReturnType<typeof setInterval>>(undefined)
  useEffect(() => () => clearInterval(repeatTimer.current), [])

  useTVRemoteHandler(({ eventType, eventKeyAction }) => {
    clearInterval(repeatTimer.current)
    const step = () => {
      const { isActive, steps } = latest.current
      if (isActive()) steps[eventType]?.()
    }
    if (eventKeyAction === 'down') step()
    else if (eventKeyAction === 'longPress' && keys.steps[eventType] && keys.isActive()) {
      repeatTimer.current = setInterval(() => {
        // If another page covers the player meanwhile, the repetition ends here, because the release of the key doesn't
        // arrive.
        if (!latest.current.isActive()) return clearInterval(repeatTimer.current)
        step()
        latest.current.onRepeat()
      }, REPEAT_MS)
    }
  })
}
