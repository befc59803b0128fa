import type { TextProps } from '../../focus/primitives'
import './SlidingText.css'
import { Text } from './Text'

type Props = TextProps & {
  /** In milliseconds, for one direction. */
  duration?: number
}

/** A line of text that slides to its end and back if it is too long for its box. */
export const SlidingText = ({ duration = 4000, style, ...text }: Props) => (
  <div className="sliding-box">
    <div className="sliding" style={{ animationDuration: `${duration}ms` }}>
      <Text {...text} className="sliding" style={[style, { animationDuration: `${duration}ms` }]} />
    </div>
  </div>
)
