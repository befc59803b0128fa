import { useState } from 'react'
import { View, type ViewProps } from '../focus/primitives'
import './FadeIn.css'

type Props = ViewProps & { duration?: number }

export function FadeIn({ duration = 500, style, ...props }: Props) {
  const [animationDuration] = useState(`${duration}ms`)
  return <View {...props} className="fade-in" style={[{ animationDuration }, style]} />
}
