import { useMemo } from 'react'
import { useJitteredClock } from '../app/clocks/minuteClock'
import { useProfileStore } from '../app/stores/profileStore'
import { viewerKey } from '../app/stores/viewer'
import { isMeantForViewer } from '../rails/items/elementVisibility'
import { isMultirailKey } from '../rails/railElements'
import type { ScreenDescriptor } from '../schemas/descriptor'
import { toScreenElement } from '../schemas/descriptor/elements'

/**
 * A multirail takes a whole page. So the page is laid out without those that are for other devices, ages or times: one
 * may hold a multirail for televisions, and another for everybody else.
 */
export function useWithoutHiddenMultirails(screen: ScreenDescriptor | undefined): ScreenDescriptor | undefined {
  useProfileStore(viewerKey)
  const content = screen?.content
  const others = useJitteredClock(now =>
    (content ?? [])
      .flatMap((entry, at) => {
        const element = toScreenElement(entry)
        return element && isMultirailKey(element.kind) && !isMeantForViewer(element, now) ? at : []
      })
      .join(),
  )
  return useMemo(
    () => (others ? { ...screen!, content: content?.filter((_, at) => !others.split(',').includes(`${at}`)) } : screen),
    [screen, content, others],
  )
}
