/*
 * Keeps its children mounted while they fade out: `lingers` stays true until a timer as long as
 * the animation ends. With the animations switched off the duration is 0, and they go with the
 * next timer.
 */
import { type ReactNode, useEffect, useState } from 'react'
import { perfDuration, usePerfFlag } from '../../app/performance/performanceFlags'
import { type Style, View } from '../../focus/primitives'
import './FadeUp.css'

const FADE_MS = 300

type Props = { isShown: boolean; style: Style; children: ReactNode }

/** Rises into sight, and rises out of it again before it is taken away. */
export function FadeUp({ isShown, style, children }: Props) {
  const duration = usePerfFlag('chromeAnimations') ? perfDuration(FADE_MS) : 0
  const [lingers, setLingers] = useState(isShown)
  // Showing it again in time clears the timer, so the children aren't taken away as they rise.
  useEffect(() => {
    if (isShown) return setLingers(true)
    const timer = setTimeout(setLingers, duration, false)
    return () => clearTimeout(timer)
  }, [isShown, duration])
  // `isShown` counts too, because `lingers` follows it only in an effect, after the render.
  if (!isShown && !lingers) return null
  return (
    <View className={isShown ? 'fade-up-in' : 'fade-up-out'} style={[{ animationDuration: `${duration}ms` }, style]}>
      {children}
    </View>
  )
}
