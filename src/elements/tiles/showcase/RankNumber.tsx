// The numbers of a top ten, as SVG paths.
import type { CSSProperties } from 'react'
import { RANK_BLANK_WIDTHS, RANK_VIEW_BOX } from './rank'

const ONE = 'M12 25 34 10V76'

/** SVG paths by rank. */
const STROKES = [
  'M13 26 37 10V76',
  'M12 27C13 4 50 4 50 28 50 44 26 58 12 76H51',
  'M13 22C20 4 49 7 48 25 47 37 37 41 28 41 42 41 51 47 51 58 51 79 19 82 11 64',
  'M46 76V10L10 58H57',
  'M46 10H17L14 41C28 31 49 37 49 56 49 78 20 82 11 66',
  'M45 14C26 2 11 18 11 48 11 68 19 76 31 76 43 76 51 68 51 56 51 32 16 30 11 52',
  'M11 10H51L23 76',
  'M30 40C7 40 8 10 30 10S53 40 30 40C4 40 4 76 30 76S56 40 30 40',
  'M15 72C34 84 49 68 49 38 49 18 41 10 29 10 18 10 10 18 10 30 10 54 44 56 49 34',
  `${ONE}M85 10C68 10 61 24 61 43S68 76 85 76 109 62 109 43 102 10 85 10`,
]

/** Renders nothing from rank 11 on. */
export function RankNumber({ index, style }: { index: number; style: CSSProperties }) {
  const stroke = STROKES[index]
  if (!stroke) return null
  return (
    <svg
      role="img"
      aria-label={String(index + 1)}
      viewBox={`${-(RANK_BLANK_WIDTHS[index] ?? 0)} 0 ${RANK_VIEW_BOX.width} ${RANK_VIEW_BOX.height}`}
      fill="none"
      strokeLinecap="round"
      strokeLinejoin="round"
      style={style}
    >
      <path d={stroke} stroke="rgba(0, 0, 0, 0.75)" strokeWidth={19} />
      <path d={stroke} stroke="#ffffff" strokeWidth={13} />
    </svg>
  )
}
