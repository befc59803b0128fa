import { useEffect, useState } from 'react'
import { s } from '../base/app/layout/sizes'
import { useOrientation } from '../base/app/layout/windowDimensions'
import { getClientColors } from '../base/app/operator/clientColors'
import { Overlay } from '../kit/focus/Overlay'
import './RotationTransitionOverlay.css'

/** The time after which the overlay begins to fade out. */
const LAYOUT_MS = 400
/** The duration of the fade-out in the style sheet. */
const FADE_MS = 220

/** Covers the screen of a tablet during a rotation, while the page gets its new layout. */
export function RotationTransitionOverlay() {
  const orientation = useOrientation()
  const [settledOrientation, setSettledOrientation] = useState(orientation)
  const [uncoveredOrientation, setUncoveredOrientation] = useState(orientation)
  useEffect(() => {
    const timers = [
      setTimeout(setSettledOrientation, LAYOUT_MS, orientation),
      setTimeout(setUncoveredOrientation, LAYOUT_MS + FADE_MS, orientation),
    ]
    return () => timers.forEach(clearTimeout)
  }, [orientation])
  return uncoveredOrientation !== orientation && <Scrim isFadingOut={settledOrientation === orientation} />
}

function Scrim({ isFadingOut }: { isFadingOut: boolean }) {
  const [dot] = useState(() => ({ width: s(52), height: s(52), background: getClientColors().player ?? '#ffffff' }))
  return (
    <Overlay>
      <div className={isFadingOut ? 'rotation rotation-fading-out' : 'rotation'} data-testid="rotation_overlay">
        <div style={dot} />
      </div>
    </Overlay>
  )
}
