import { type Style, toCss } from '../../focus/style'
import './CircularProgress.css'

type Props = {
  /** From 0 to 1. */
  progress?: number
  /** In CSS pixels. */
  size?: number
  strokeWidth?: number
  circleColor?: string
  strokeColor?: string
  /** By default, the ring spins until there is progress. */
  indeterminate?: boolean
  style?: Style
}

/** A ring that fills clockwise from the top, or spins. */
export function CircularProgress(props: Props) {
  const { progress = 0, size = 48, strokeWidth, circleColor, strokeColor, style } = props
  const { indeterminate: isSpinning = progress <= 0 } = props
  const width = strokeWidth ?? Math.max(2, size / 10)
  const ring = { cx: size / 2, cy: size / 2, r: (size - width) / 2, strokeWidth: width, fill: 'none' }
  // As a fraction of the ring's circumference.
  const length = isSpinning ? 0.25 : Math.min(1, Math.max(0, progress))
  return (
    <div
      className="view"
      data-testid="circularprogress_view_container"
      style={{ ...toCss(style), width: size, height: size }}
    >
      <svg className={isSpinning ? 'spinning-ring' : undefined} width={size} height={size} aria-hidden="true">
        <circle {...ring} stroke={circleColor} />
        {length > 0 && (
          <circle
            {...ring}
            stroke={strokeColor}
            pathLength={1}
            strokeDasharray={`${length} 1`}
            strokeLinecap={isSpinning ? 'round' : 'butt'}
            transform={`rotate(-90 ${size / 2} ${size / 2})`}
          />
        )}
      </svg>
    </div>
  )
}
