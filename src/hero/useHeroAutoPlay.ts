// When a hero goes on by itself: on a television only while the viewer rests on its buttons, elsewhere always.
import { useEffect, useRef } from 'react'
import { HERO_AUTOPLAY_TIMEOUT_MS } from '../app/constants'
import { isTV } from '../app/device/platform'
import { usePerfFlag } from '../app/performance/performanceFlags'
import { useCovered } from '../app/routes/page'

type Options = {
  /** Each new one has its full time. */
  slide: number
  isPaused: boolean
  advance: () => void
}

/** Neither of the functions that it returns redraws anything. */
export function useHeroAutoPlay({ slide, isPaused, advance }: Options) {
  const isStatic = usePerfFlag('heroMode') === 'static'
  const runs = !useCovered() && !isStatic && !isPaused
  const timer = useRef<ReturnType<typeof setTimeout>>(undefined)
  const isWatched = useRef(!isTV())
  const latest = useRef(advance)
  latest.current = advance

  function restart(): void {
    clearTimeout(timer.current)
    if (runs && isWatched.current) timer.current = setTimeout(() => latest.current(), HERO_AUTOPLAY_TIMEOUT_MS)
  }
  // biome-ignore lint/correctness/useExhaustiveDependencies: only these begin the wait anew
  useEffect(() => {
    restart()
    return () => clearTimeout(timer.current)
  }, [runs, slide])

  function setOnButtons(isOnButtons: boolean): void {
    if (!isTV()) return
    isWatched.current = isOnButtons
    restart()
  }
  return { restart, setOnButtons }
}
