// The state of a collapsible hero, and the keys and gestures that change it.
import { useEffect, useEffectEvent, useRef, useState } from 'react'
import { isTV } from '../../../base/app/device/platform'
import { useIsCovered } from '../../../base/app/routes/page'
import { scrollTracker } from '../../../base/app/routes/scrollTracker'
import { useScrollToTopRequest } from '../../../base/app/routes/useScrollToTopRequest'
import { onKey } from '../../../base/host/input/keys'
import { getCurrentTarget } from '../../../kit/focus/focus'
import { scrollersAround, usePan } from '../../../kit/focus/moving/usePan'
import { createInnerScroll, type SnapState } from '../heroCollapse'
import { createWheelSnapDetector, getDragSnapState } from './snapRules'

const ARROWS = ['up', 'down', 'left', 'right']

/** For the menus, a collapsed hero counts as a page that has scrolled by `collapsedOffset`. */
export function useHeroSnap(hasHero: boolean, collapsedOffset: number) {
  const [snapState, setSnapState] = useState<SnapState>('expanded')
  // A hero that appears later starts collapsed.
  if (!hasHero && snapState === 'expanded') setSnapState('collapsed')
  const root = useRef<HTMLDivElement>(null)
  const hero = useRef<HTMLDivElement>(null)
  const content = useRef<HTMLDivElement>(null)
  const [snap] = useState(() => {
    const innerScroll = createInnerScroll()
    const snapTo = (target: SnapState | undefined) => target && setSnapState(target)
    const isAtTop = (from: Element) => innerScroll.top < 1 && scrollersAround(from).every(view => view.scrollTop < 1)
    return { innerScroll, snapTo, isAtTop }
  })

  useEffect(() => {
    if (snapState === 'expanded') snap.innerScroll.control?.scrollToOffset(0)
  }, [snapState, snap])

  const isCovered = useIsCovered()
  useEffect(() => {
    if (!isCovered) scrollTracker.report(snapState === 'collapsed' ? collapsedOffset : 0)
  }, [snapState, collapsedOffset, isCovered])
  useEffect(() => () => scrollTracker.reset(), [])
  useScrollToTopRequest(() => snap.snapTo('expanded'), !isTV())

  // An arrow key expands the hero if the focus is in it, and collapses it if the focus is in the content. Moving the
  // focus by mouse may have done neither.
  useEffect(() => {
    if (isCovered) return
    return onKey(({ name, phase }) => {
      if (!ARROWS.includes(name) || phase === 'up') return
      const focused = getCurrentTarget()?.element ?? null
      if (content.current?.contains(focused)) snap.snapTo('collapsed')
      else if (hero.current?.contains(focused)) snap.snapTo('expanded')
    })
  }, [isCovered, snap])

  const [watchWheel] = useState(createWheelSnapDetector)
  const onWheel = useEffectEvent(({ deltaX, deltaY, deltaMode, target, timeStamp }: WheelEvent) => {
    if (Math.abs(deltaX) > Math.abs(deltaY)) return
    const pixels = deltaMode === WheelEvent.DOM_DELTA_PIXEL ? deltaY : deltaY * LINE_PX
    snap.snapTo(watchWheel(pixels, timeStamp, pixels < 0 && snap.isAtTop(target as Element)))
  })
  useEffect(() => {
    const element = root.current
    if (isTV() || !element) return
    const listener = (event: WheelEvent) => onWheel(event)
    element.addEventListener('wheel', listener, { passive: true })
    return () => element.removeEventListener('wheel', listener)
  }, [])

  const beganAtTop = useRef(false)
  const pan = usePan({
    axis: 'y',
    onStart(from) {
      beganAtTop.current = snap.isAtTop(from)
    },
    onMove: distance => snap.snapTo(getDragSnapState(distance, beganAtTop.current)),
  })

  return { snapState, snap, root, hero, content, pan: isTV() ? undefined : pan }
}

const LINE_PX = 16
