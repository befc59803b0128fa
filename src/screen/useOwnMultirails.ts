import { useMemo } from 'react'
import { useOwnClock } from '../app/clocks/minuteClock'
import { useProfileStore } from '../app/stores/profileStore'
import { viewerOf } from '../app/stores/viewer'
import { isMeantForViewer } from '../rails/items/keepRules'
import { isMultirailKey } from '../rails/railElements'
import type { ScreenDescriptor } from '../schemas/descriptor'
import { elementOf } from '../schemas/descriptor/elements'

/**
 * A multirail takes a whole page. So the page is laid out without those that are for other devices, ages or times: one
 * may hold a multirail for televisions, and another for everybody else.
 */
export function useOwnMultirails(screen: ScreenDescriptor | undefined): ScreenDescriptor | undefined {
  useProfileStore(viewerOf)
  const content = screen?.content
  const others = useOwnClock(now =>
    (content ?? [])
      .flatMap((entry, at) => {
        const element = elementOf(entry)
        return element && isMultirailKey(element.kind) && !isMeantForViewer(element, now) ? at : []
      })
      .join(),
  )
  return useMemo(
    () => (others ? { ...screen!, content: content?.filter((_, at) => !others.split(',').includes(`${at}`)) } : screen),
    [screen, content, others],
  )
}
