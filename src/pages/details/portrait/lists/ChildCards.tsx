// Renders the cards of a long list in groups, as they come near the visible area.
import { startTransition, useEffect, useRef, useState } from 'react'
import { s } from '../../../../base/app/layout/sizes'
import { View } from '../../../../kit/focus/primitives'
import { CHILD_CARD_STYLES, ChildCard, type ChildCardProps, type EpisodeOrLesson } from './ChildCard'

type Props = Omit<ChildCardProps, 'item' | 'index'> & { items: readonly EpisodeOrLesson[] }

const GROUP_SIZE = 4
/** Margin around the visible area in which cards are already rendered, for fast scrolling. */
const PRERENDER_MARGIN = '200% 0px'

export function ChildCards({ testID, ...list }: Props & { testID: string }) {
  const starts = Array.from({ length: Math.ceil(list.items.length / GROUP_SIZE) }, (_, group) => group * GROUP_SIZE)
  return (
    <View testID={testID}>
      {starts.map(start => (
        <CardGroup key={start} {...list} start={start} />
      ))}
    </View>
  )
}

/** A group that scrolls out of view stays rendered: one of its cards may hold the focus. */
function CardGroup({ items, start, ...card }: Props & { start: number }) {
  const container = useRef<HTMLDivElement>(null)
  const [isRendered, setRendered] = useState(false)
  useEffect(() => {
    if (isRendered || !container.current) return
    const render = () => startTransition(() => setRendered(true))
    // The first group doesn't wait for an observer.
    if (start === 0) return render()
    const observer = new IntersectionObserver(
      entries => entries.some(({ isIntersecting }) => isIntersecting) && render(),
      { root: container.current.closest('.scrolls-y'), rootMargin: PRERENDER_MARGIN },
    )
    observer.observe(container.current)
    return () => observer.disconnect()
  }, [isRendered, start])

  const groupItems = items.slice(start, start + GROUP_SIZE)
  const { height, gap } = CHILD_CARD_STYLES[card.kind]
  return (
    <View ref={container} style={{ height: groupItems.length * (s(height) + s(gap)) }}>
      {isRendered &&
        groupItems.map((item, offset) => (
          <ChildCard key={item._id || start + offset} {...card} item={item} index={start + offset} />
        ))}
    </View>
  )
}
