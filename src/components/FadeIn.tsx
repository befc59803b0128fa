import { type ReactNode, useState } from 'react'
import { type Style, View } from '../focus/primitives'
import './FadeIn.css'

type Props = { duration?: number; style?: Style; children: ReactNode }

/** Fades its content in once, when it is first shown. */
export function FadeIn({ duration = 500, style, children }: Props) {
  const [animationDuration] = useState(`${duration}ms`)
  return (
    <View className="fade-in" style={[{ animationDuration }, style]}>
      {children}
    </View>
  )
}
