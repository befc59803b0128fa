import { useEffect, useState } from 'react'
import { s } from '../app/layout/sizes'
import { getClientColors } from '../app/operator/clientColors'
import { useDeviceStore } from '../app/stores/deviceStore'
import { Overlay } from '../focus/Overlay'
import './RotationTransitionOverlay.css'

/** As long as the style sheet lets it fade. */
const FADE_MS = 220

/** Covers a tablet that turns until every page has its new layout. */
export function RotationTransitionOverlay() {
  const isRotating = useDeviceStore(state => state.isRotating)
  const [isShown, setShown] = useState(isRotating)
  if (isRotating && !isShown) setShown(true)
  useEffect(() => {
    if (isRotating) return
    const timer = setTimeout(setShown, FADE_MS, false)
    return () => clearTimeout(timer)
  }, [isRotating])
  return isShown && <Scrim isOver={!isRotating} />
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
