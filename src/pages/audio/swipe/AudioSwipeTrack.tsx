// A track of units, on which a swipe skips to another unit.
import { type ReactNode, useEffect, useEffectEvent, useRef, useState } from 'react'
import type { Style } from '../../../kit/focus/primitives'
import { onSwipeCommit, onSwipeStep } from '../../../services/audio/skip'
import { createPauseCheck } from '../../../services/audio/transport'
import type { NowPlayingSlot } from './nowPlaying'
import { GLIDE_MS, Pager } from './Pager'
import { type QueueWindow, reconcileWindow, resolveSettleAction, type SlotWithNeighbours } from './swipeWindow'
import type { SwipeSlots } from './useSwipeSlots'

/** In a queue, a swipe takes effect this long after its glide, so that several quick swipes cause a single skip. */
const SETTLE_MS = 300

type Props = {
  slots: SwipeSlots
  renderSlot: (slot: NowPlayingSlot, isCurrent: boolean) => ReactNode
  viewportStyle?: Style
  slotStyle?: Style
  /** True from the start of a drag to the end of its skip. */
  onDragStateChange?: (isDragging: boolean) => void
}

/** The slot where a swipe has ended. `orderKey` identifies the row to which `index` refers. */
type SwipeTarget = { index: number; orderKey: string; mustStayPaused: () => boolean }

export function AudioSwipeTrack({ slots, renderSlot, viewportStyle, slotStyle, onDragStateChange }: Props) {
  const { queueWindow, current } = slots
  const around = useAdjacentWindow(slots)
  const row = queueWindow ?? around
  const [target, setTarget] = useState<SwipeTarget>()
  const isDragging = useRef(false)
  const pending = useRef<{ target: SwipeTarget; timer: number }>(undefined)

  function cancelPending(): SwipeTarget | undefined {
    const cancelled = pending.current
    clearTimeout(cancelled?.timer)
    pending.current = undefined
    return cancelled?.target
  }

  const settle = useEffectEvent(async () => {
    const reached = cancelPending()
    if (!reached) return
    try {
      if (reached.orderKey !== row.orderKey) return
      await (queueWindow ? commit(queueWindow, reached) : step(reached.index - row.currentIndex, reached))
    } finally {
      setTarget(latest => (latest === reached ? undefined : latest))
      if (!isDragging.current && !pending.current) onDragStateChange?.(false)
    }
  })
  // Carries out a swipe that was made just before the track unmounts.
  useEffect(() => () => void settle(), [])

  const index = target?.orderKey === row.orderKey ? Math.min(target.index, row.slots.length - 1) : row.currentIndex
  return (
    <Pager
      count={row.slots.length}
      index={index}
      orderKey={row.orderKey}
      style={viewportStyle}
      pageStyle={slotStyle}
      renderPage={at => (at === row.currentIndex ? renderSlot(current, true) : renderSlot(row.slots[at]!, false))}
      onDragStart={() => {
        isDragging.current = true
        cancelPending()
        onDragStateChange?.(true)
      }}
      onDragEnd={to => {
        isDragging.current = false
        const reached = { index: to, orderKey: row.orderKey, mustStayPaused: createPauseCheck(false) }
        setTarget(reached)
        const delay = queueWindow && to !== row.currentIndex ? GLIDE_MS + SETTLE_MS : GLIDE_MS
        pending.current = { target: reached, timer: window.setTimeout(settle, delay) }
      }}
    />
  )
}

async function commit(queueWindow: QueueWindow, target: SwipeTarget): Promise<void> {
  const { entryIds, currentIndex } = queueWindow
  const action = resolveSettleAction(entryIds, target.index, currentIndex)
  if (action.kind === 'entry') onSwipeCommit(action.entryId, target.mustStayPaused())
  else if (action.kind !== 'none') await step(action.kind === 'boundary-next' ? 1 : -1, target)
}

/** Skips `count` units one after the other, and stops after a failed skip. */
async function step(count: number, { mustStayPaused }: SwipeTarget): Promise<void> {
  const stepOnce = () => onSwipeStep(count > 0 ? 1 : -1, mustStayPaused())
  for (let left = Math.abs(count); left > 0 && (await stepOnce().catch(() => false)); ) left -= 1
}

function useAdjacentWindow(around: SlotWithNeighbours) {
  const [previous, setPrevious] = useState(() => ({
    around,
    resets: 0,
    window: reconcileWindow(undefined, around).window,
  }))
  let latest = previous
  if (previous.around !== around) {
    const { window, reset } = reconcileWindow(previous.window, around)
    latest = { around, window, resets: previous.resets + (reset ? 1 : 0) }
    setPrevious(latest)
  }
  return { ...latest.window, orderKey: `around-${latest.resets}` }
}
