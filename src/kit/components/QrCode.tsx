import { encode } from 'uqr'

type Props = { value: string; size: number; color: string }

/** The code has no margin: the caller has to provide the blank border that scanners need. */
export function QrCode({ value, size, color }: Props) {
  const code = encode(value, { ecc: 'M', border: 0 })
  const path = code.data.flatMap((row, y) => row.map((isSet, x) => (isSet ? `M${x} ${y}h1v1h-1z` : ''))).join('')
  return (
    <svg role="img" aria-label={value} width={size} height={size} viewBox={`0 0 ${code.size} ${code.size}`}>
      <path d={path} fill={color} shapeRendering="crispEdges" />
    </svg>
  )
}
