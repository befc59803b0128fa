// Changes what plays by a swipe. The track stands where the listener left it until the service has answered, and then
// at what plays: so a step that is refused glides back by itself.
import { type ReactNode, useEffect, useEffectEvent, useRef, useState } from 'react'
import type { Style } from '../../focus/primitives'
import { onSwipeCommit, onSwipeStep } from '../service/steps'
import { watchForPause } from '../service/transport'
import type { NowPlayingSlot } from './nowPlaying'
import { GLIDE_MS, Pager } from './Pager'
import { type AdjacentSlots, type QueueWindow, reconcileWindow, resolveSettleAction } from './swipeWindow'
import type { SwipeSlots } from './useSwipeSlots'

/** Who swipes on within this time doesn't start what lies on the way. */
const SETTLE_MS = 300

type Props = {
  slots: SwipeSlots
  renderSlot: (slot: NowPlayingSlot, isCurrent: boolean) => ReactNode
  viewportStyle?: Style
  slotStyle?: Style
  /** True from the start of a drag until the track stands at what plays again. */
  onDragStateChange?: (isDragging: boolean) => void
}

/** Where a swipe has led, in the row of that time. */
type Aim = { index: number; orderKey: string; wasPausedSince: () => boolean }

export function AudioSwipeTrack({ slots, renderSlot, viewportStyle, slotStyle, onDragStateChange }: Props) {
  const { queueWindow, current } = slots
  const around = useWindowAround(slots)
  const row = queueWindow ?? around
  const [aim, setAim] = useState<Aim>()
  const isHeld = useRef(false)
  const waiting = useRef<{ aim: Aim; timer: number }>(undefined)

  function stopWaiting(): Aim | undefined {
    const waited = waiting.current
    clearTimeout(waited?.timer)
    waiting.current = undefined
    return waited?.aim
  }

  const settle = useEffectEvent(async () => {
    const reached = stopWaiting()
    if (!reached) return
    try {
      if (reached.orderKey !== row.orderKey) return
      await (queueWindow ? commit(queueWindow, reached) : step(reached.index - row.currentIndex, reached))
    } finally {
      setAim(latest => (latest === reached ? undefined : latest))
      if (!isHeld.current && !waiting.current) onDragStateChange?.(false)
    }
  })
  // A swipe just before the player closes still counts.
  useEffect(() => () => void settle(), [])

  const index = aim?.orderKey === row.orderKey ? Math.min(aim.index, row.slots.length - 1) : row.currentIndex
  return (
    <Pager
      count={row.slots.length}
      index={index}
      orderKey={row.orderKey}
      style={viewportStyle}
      pageStyle={slotStyle}
      renderPage={at => (at === row.currentIndex ? renderSlot(current, true) : renderSlot(row.slots[at]!, false))}
      onDragStart={() => {
        isHeld.current = true
        stopWaiting()
        onDragStateChange?.(true)
      }}
      onDragEnd={to => {
        isHeld.current = false
        const reached = { index: to, orderKey: row.orderKey, wasPausedSince: watchForPause(false) }
        setAim(reached)
        const delay = queueWindow && to !== row.currentIndex ? GLIDE_MS + SETTLE_MS : GLIDE_MS
        waiting.current = { aim: reached, timer: window.setTimeout(settle, delay) }
      }}
    />
  )
}

async function commit(queueWindow: QueueWindow, aim: Aim): Promise<void> {
  const { entryIds, currentIndex } = queueWindow
  const action = resolveSettleAction(entryIds, aim.index, currentIndex)
  if (action.kind === 'entry') onSwipeCommit(action.entryId, aim.wasPausedSince())
  else if (action.kind !== 'none') await step(action.kind === 'boundary-next' ? 1 : -1, aim)
}

/** One after the other, until one fails. */
async function step(count: number, { wasPausedSince }: Aim): Promise<void> {
  const stepOnce = () => onSwipeStep(count > 0 ? 1 : -1, wasPausedSince())
  for (let left = Math.abs(count); left > 0 && (await stepOnce().catch(() => false)); ) left -= 1
}

function useWindowAround(around: AdjacentSlots) {
  const [held, setHeld] = useState(() => ({ around, resets: 0, window: reconcileWindow(undefined, around).window }))
  let latest = held
  if (held.around !== around) {
    const { window, reset } = reconcileWindow(held.window, around)
    latest = { around, window, resets: held.resets + (reset ? 1 : 0) }
    setHeld(latest)
  }
  return { ...latest.window, orderKey: `around-${latest.resets}` }
}
