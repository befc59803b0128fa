// The cards of a long list are drawn a few at a time, as they come near the window. The list has its whole height at once.
import { startTransition, useEffect, useRef, useState } from 'react'
import { s } from '../../../app/layout/sizes'
import { View } from '../../../focus/primitives'
import { CARDS, type CardChild, ChildCard, type ChildCardProps } from './ChildCard'

type Props = Omit<ChildCardProps, 'item' | 'index'> & { items: readonly CardChild[] }

const AT_ONCE = 4
/** Two windows ahead, so that a flung page finds its cards drawn. */
const NEAR = '200% 0px'

export function ChildCards({ testID, ...list }: Props & { testID: string }) {
  const starts = Array.from({ length: Math.ceil(list.items.length / AT_ONCE) }, (_, group) => group * AT_ONCE)
  return (
    <View testID={testID}>
      {starts.map(start => (
        <CardGroup key={start} {...list} start={start} />
      ))}
    </View>
  )
}

/** Once drawn it stays: one of its cards may hold the focus, or get it back. */
function CardGroup({ items, start, ...card }: Props & { start: number }) {
  const room = useRef<HTMLDivElement>(null)
  const [isDrawn, setDrawn] = useState(false)
  useEffect(() => {
    if (isDrawn || !room.current) return
    const draw = () => startTransition(() => setDrawn(true))
    // Observers report in no fixed order, and the head of the list mustn't come last.
    if (start === 0) return draw()
    const observer = new IntersectionObserver(
      entries => entries.some(({ isIntersecting }) => isIntersecting) && draw(),
      { root: room.current.closest('.scrolls-y'), rootMargin: NEAR },
    )
    observer.observe(room.current)
    return () => observer.disconnect()
  }, [isDrawn, start])

  const own = items.slice(start, start + AT_ONCE)
  const { height, gap } = CARDS[card.kind]
  return (
    <View ref={room} style={{ height: own.length * (s(height) + s(gap)) }}>
      {isDrawn &&
        own.map((item, at) => <ChildCard key={item._id || start + at} {...card} item={item} index={start + at} />)}
    </View>
  )
}
