import { useLayoutEffect, useRef } from 'react'
import { s } from '../../../base/app/layout/sizes'
import { toastStore, useToastStore } from '../../../base/app/stores/toastStore'
import { Overlay } from '../../focus/Overlay'
import { View } from '../../focus/primitives'
import { overlayHostName } from '../overlayHostName'
import { LiveRegion } from '../texts/LiveRegion'
import { useToastPlacement } from './placement'
import { Toast } from './Toast'

const ENTER_MS = 250
const LEAVE_MS = 200
const EASE_IN = 'cubic-bezier(0.42, 0, 1, 1)'

export function ToastHost() {
  const toast = useToastStore(state => state.current)
  const { wrapper, slideSign, route } = useToastPlacement()
  const card = useRef<HTMLDivElement>(null)
  const distance = s(30) * slideSign

  useLayoutEffect(() => {
    if (!toast) return
    const { durationMs } = toast
    const animateCard = (steps: Keyframe[], duration: number) =>
      card.current?.animate(steps, { duration, easing: EASE_IN, fill: 'forwards' })
    const offset = { transform: `translateY(${distance}px)` }
    // Without an opacity in the first keyframe, a new toast continues with the opacity of the one that it replaces.
    animateCard([offset, { opacity: 1, transform: 'none' }], ENTER_MS)
    const leave = setTimeout(() => animateCard([{ opacity: 0, ...offset }], LEAVE_MS), durationMs)
    const hide = setTimeout(toastStore.getState().hideToast, durationMs + LEAVE_MS)
    return () => {
      clearTimeout(leave)
      clearTimeout(hide)
    }
  }, [toast, distance])

  return (
    <Overlay hostName={overlayHostName(route)}>
      <LiveRegion style={wrapper} pointerEvents="none">
        {toast && (
          <View ref={card} style={{ opacity: 0 }}>
            <Toast {...toast} />
          </View>
        )}
      </LiveRegion>
    </Overlay>
  )
}
