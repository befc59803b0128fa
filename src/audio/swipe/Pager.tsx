// Pages side by side, each as wide as the view. They follow a drag without being drawn again.
import { type ReactNode, useRef } from 'react'
import { usePan } from '../../focus/moving/usePan'
import { type Style, StyleSheet, View } from '../../focus/primitives'

export const GLIDE_MS = 220
const DRAWN_AROUND = 2
/** A drag counts as having gone on for so long at its last speed. */
const MOMENTUM_MS = 200

type Props = {
  count: number
  index: number
  /** With another one the pages stand at `index` at once, where they would have glided there. */
  orderKey: string
  renderPage: (index: number) => ReactNode
  onDragStart: () => void
  /** With the page that the drag leads to. */
  onDragEnd: (index: number) => void
  style?: Style
  pageStyle?: Style
}

export function Pager({ count, index, orderKey, renderPage, onDragStart, onDragEnd, style, pageStyle }: Props) {
  const viewport = useRef<HTMLDivElement>(null)
  const width = useRef(1)
  const withinRow = (pages: number) => Math.max(-index, Math.min(count - 1 - index, pages))
  const set = (name: string, value = '') => viewport.current?.style.setProperty(name, value)
  const pan = usePan({
    axis: 'x',
    onStart() {
      width.current = viewport.current?.clientWidth || 1
      set('--glide', '0s')
      onDragStart()
    },
    onMove: distance => set('--drag', `${-withinRow(-distance / width.current) * width.current}px`),
    onEnd(distance, speed) {
      set('--glide')
      set('--drag')
      const most = Math.ceil(Math.abs(distance) / width.current)
      const thrown = Math.round(-(distance + speed * MOMENTUM_MS) / width.current)
      onDragEnd(index + withinRow(Math.max(-most, Math.min(most, thrown))))
    },
  })
  const first = Math.max(0, index - DRAWN_AROUND)
  const drawn = Array.from({ length: Math.min(count, index + DRAWN_AROUND + 1) - first }, (_, at) => first + at)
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
        {drawn.map(at => (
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
