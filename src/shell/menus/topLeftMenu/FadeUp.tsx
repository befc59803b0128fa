import { type ReactNode, useEffect, useState } from 'react'
import { perfDuration, usePerfFlag } from '../../../base/app/performance/performanceFlags'
import { type Style, View } from '../../../kit/focus/primitives'
import './FadeUp.css'

const FADE_MS = 300

type Props = { isShown: boolean; style: Style; children: ReactNode }

/** Content that moves up while it fades in, and moves up again while it fades out. */
export function FadeUp({ isShown, style, children }: Props) {
  const duration = usePerfFlag('chromeAnimations') ? perfDuration(FADE_MS) : 0
  const [isMounted, setMounted] = useState(isShown)
  useEffect(() => {
    if (isShown) return setMounted(true)
    const timer = setTimeout(setMounted, duration, false)
    return () => clearTimeout(timer)
  }, [isShown, duration])
  if (!isShown && !isMounted) return null
  return (
    <View className={isShown ? 'fade-up-in' : 'fade-up-out'} style={[{ animationDuration: `${duration}ms` }, style]}>
      {children}
    </View>
  )
}
