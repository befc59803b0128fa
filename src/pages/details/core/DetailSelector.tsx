import { Suspense, useEffect } from 'react'
import { isPhone } from '../../../base/app/device/platform'
import { resolveTrailerBehavior } from '../../../base/app/items/trailerTiming'
import { memo } from '../../../base/app/layout/layoutMemo'
import { detailRegistry } from '../../../base/app/registries'
import type { ScreenDescriptor } from '../../../base/schemas/descriptor'
import { useHideSplitTop } from '../../../elements/screen/scrolling/useHideSplitTop'
import { useFocusableLoaderDismiss } from '../../../kit/components/FocusableLoader'
import { DetailsLoading } from './DetailsLoading'
import type { DetailsPresentationProps } from './presentation'
import { TrailerConfigProvider } from './trailerConfig'

type Props = Omit<DetailsPresentationProps, 'styling' | 'contentDescriptor'> & { descriptor: ScreenDescriptor }

/** Renders the presentation that the screen's first hero entry names. Changed props are ignored. */
export const DetailSelector = memo(
  function DetailSelector({ descriptor, ...inputs }: Props) {
    useHideSplitTop(isPhone())
    const entry: Record<string, unknown> = descriptor.hero?.[0] ?? {}
    const [key, Presentation] = detailRegistry.resolve(entry) ?? []
    if (!key || !Presentation) return <NoPresentation />
    return (
      <TrailerConfigProvider value={resolveTrailerBehavior(descriptor.trailer)}>
        <Suspense fallback={<DetailsLoading />}>
          <Presentation {...inputs} styling={entry[key]} contentDescriptor={descriptor.content} />
        </Suspense>
      </TrailerConfigProvider>
    )
  },
  () => true,
)

function NoPresentation() {
  useEffect(useFocusableLoaderDismiss(), [])
  return null
}
