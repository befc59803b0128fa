import { useEffect, useEffectEvent } from 'react'
import { debugSwitches } from '../../../base/app/deployment/debugSwitches'
import { isWebTV } from '../../../base/app/device/platform'
import { hasHandlerInFront } from '../../../base/host/input/backKey'
import { type KeyPress, LONG_PRESS_MS, onKey } from '../../../base/host/input/keys'
import { onLongTouch } from '../../../base/host/input/longTouch'

/** How long a key must still be held after its press has been recognised as a long one. */
const HOLD_MS = 2000
/** Holding one of these keys doesn't open the window, because viewers hold them to scroll. */
const ARROWS = ['up', 'down', 'left', 'right']

/**
 * Opens the debug window: on web-based televisions when "1" is pressed, elsewhere when a finger or a key other than an
 * arrow is held.
 */
export function useDebugKeys(onOpen: () => void): void {
  const open = useEffectEvent(onOpen)
  useEffect(() => {
    if (debugSwitches().noDebugWindow) return
    let timer: ReturnType<typeof setTimeout> | undefined
    const hold = ({ name, phase }: KeyPress) => {
      if (phase === 'repeat') return
      clearTimeout(timer)
      if (phase === 'longPress' && !ARROWS.includes(name)) timer = setTimeout(() => open(), HOLD_MS)
    }
    const pressOne = ({ name, phase }: KeyPress) => {
      // The key does nothing behind a dialog or keyboard, which may need the digit.
      if (name === '1' && phase === 'down' && !hasHandlerInFront()) open()
    }
    if (isWebTV()) return onKey(pressOne)
    const stops = [onKey(hold), onLongTouch(LONG_PRESS_MS + HOLD_MS, () => open())]
    return () => {
      clearTimeout(timer)
      for (const stop of stops) stop()
    }
  }, [])
}
