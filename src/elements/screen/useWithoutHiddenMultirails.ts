import { useMemo } from 'react'
import { useJitteredClock } from '../../base/app/clocks/minuteClock'
import { useProfileStore } from '../../base/app/stores/profileStore'
import { viewerKey } from '../../base/app/stores/viewer'
import type { ScreenDescriptor } from '../../base/schemas/descriptor'
import { isMultirailKey } from '../rails/elements'
import { isMeantForViewer } from '../rails/items/elementVisibility'

/** Removes multirails for other devices, ages or times. */
export function useWithoutHiddenMultirails(screen: ScreenDescriptor | undefined): ScreenDescriptor | undefined {
  useProfileStore(viewerKey)
  const content = screen?.content
  const hiddenIndexes = useJitteredClock(now =>
    (content ?? [])
      .flatMap((element, index) => (isMultirailKey(element.kind) && !isMeantForViewer(element, now) ? index : []))
      .join(),
  )
  return useMemo(
    () =>
      hiddenIndexes
        ? { ...screen!, content: content?.filter((_, index) => !hiddenIndexes.split(',').includes(`${index}`)) }
        : screen,
    [screen, content, hiddenIndexes],
  )
}
