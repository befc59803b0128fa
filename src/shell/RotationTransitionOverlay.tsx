import { useEffect, useState } from 'react'
import { s } from '../app/layout/sizes'
import { useOrientation } from '../app/layout/windowDimensions'
import { getClientColors } from '../app/operator/clientColors'
import { Overlay } from '../focus/Overlay'
import './RotationTransitionOverlay.css'

/** A page has its new layout by then. */
const TURNS_MS = 400
/** As long as the style sheet lets it fade. */
const FADE_MS = 220

/** Covers a tablet that turns until every page has its new layout. */
export function RotationTransitionOverlay() {
  const orientation = useOrientation()
  const [settled, setSettled] = useState(orientation)
  const [gone, setGone] = useState(orientation)
  useEffect(() => {
    const timers = [setTimeout(setSettled, TURNS_MS, orientation), setTimeout(setGone, TURNS_MS + FADE_MS, orientation)]
    return () => timers.forEach(clearTimeout)
  }, [orientation])
  return gone !== orientation && <Scrim isOver={settled === orientation} />
}

function Scrim({ isOver }: { isOver: boolean }) {
  const [dot] = useState(() => ({ width: s(52), height: s(52), background: getClientColors().player ?? '#ffffff' }))
  return (
    <Overlay>
      <div className={isOver ? 'rotation rotation-over' : 'rotation'} data-testid="rotation_overlay">
        <div style={dot} />
      </div>
    </Overlay>
  )
}
