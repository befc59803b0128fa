// Pages side by side that follow a drag without re-rendering.
import { type ReactNode, useRef } from 'react'
import { usePan } from '../../../kit/focus/moving/usePan'
import { type Style, StyleSheet, View } from '../../../kit/focus/primitives'

export const GLIDE_MS = 220
const RENDERED_AROUND = 2
/** A drag counts as if it had continued for this long at its last speed. */
const MOMENTUM_MS = 200

type Props = {
  count: number
  index: number
  /** When this changes, the pages jump to `index` instead of gliding there. */
  orderKey: string
  renderPage: (index: number) => ReactNode
  onDragStart: () => void
  /** Called with the index of the page that the drag leads to. */
  onDragEnd: (index: number) => void
  style?: Style
  pageStyle?: Style
}

export function Pager({ count, index, orderKey, renderPage, onDragStart, onDragEnd, style, pageStyle }: Props) {
  const viewport = useRef<HTMLDivElement>(null)
  const width = useRef(1)
  const limitToPages = (pages: number) => Math.max(-index, Math.min(count - 1 - index, pages))
  const setProperty = (name: string, value = '') => viewport.current?.style.setProperty(name, value)
  const pan = usePan({
    axis: 'x',
    onStart() {
      width.current = viewport.current?.clientWidth || 1
      setProperty('--glide', '0s')
      onDragStart()
    },
    onMove: distance => setProperty('--drag', `${-limitToPages(-distance / width.current) * width.current}px`),
    onEnd(distance, speed) {
      setProperty('--glide')
      setProperty('--drag')
      const maxPages = Math.ceil(Math.abs(distance) / width.current)
      const draggedPages = Math.round(-(distance + speed * MOMENTUM_MS) / width.current)
      onDragEnd(index + limitToPages(Math.max(-maxPages, Math.min(maxPages, draggedPages))))
    },
  })
  const first = Math.max(0, index - RENDERED_AROUND)
  const renderedIndexes = Array.from(
    { length: Math.min(count, index + RENDERED_AROUND + 1) - first },
    (_, at) => first + at,
  )
  return (
    <View {...pan} ref={viewport} testID="audio_swipe_track" style={[VIEWPORT, style]}>
      <View
        key={orderKey}
        style={{
          flex: 1,
          transform: `translateX(calc(${-100 * index}% + var(--drag, 0px)))`,
          transition: `transform var(--glide, ${GLIDE_MS}ms) ease-out`,
        }}
      >
        {renderedIndexes.map(at => (
          <View key={at} aria-hidden={at !== index} style={[PAGE, { left: `${100 * at}%` }, pageStyle]}>
            {renderPage(at)}
          </View>
        ))}
      </View>
    </View>
  )
}

const { VIEWPORT, PAGE } = StyleSheet.create({
  VIEWPORT: {
    flex: 1,
    alignSelf: 'stretch',
    overflow: 'hidden',
    touchAction: 'var(--pan-y, pan-y)',
    userSelect: 'none',
  },
  PAGE: { position: 'absolute', top: 0, width: '100%', height: '100%', flexDirection: 'row', alignItems: 'center' },
})
