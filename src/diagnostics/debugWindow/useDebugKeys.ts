import { useEffect, useEffectEvent } from 'react'
import { debugSwitches } from '../../app/deployment/debugSwitches'
import { isWebTV } from '../../app/device/platform'
import { hasHandlerInFront } from '../../host/input/backKey'
import { type KeyPress, LONG_PRESS_MS, onKey } from '../../host/input/keys'
import { onLongTouch } from '../../host/input/longTouch'

/** After the press has become a long one. */
const HOLD_MS = 2000
/** They are held to scroll. */
const ARROWS = ['up', 'down', 'left', 'right']

/** The tester's way to the debug window: a key or a finger that is held, or "1" on televisions that run a web page. */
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
      // A dialog or keyboard may ask for digits.
      if (name === '1' && phase === 'down' && !hasHandlerInFront()) open()
    }
    if (isWebTV()) return onKey(pressOne)
    const ends = [onKey(hold), onLongTouch(LONG_PRESS_MS + HOLD_MS, () => open())]
    return () => {
      clearTimeout(timer)
      for (const end of ends) end()
    }
  }, [])
}
