/*
 * Chooses the component that draws a details page and hands it its part of the screen descriptor.
 * The registry resolves the first hero entry to a key and a component, and the same key then picks
 * the styling out of that entry. The component is drawn inside the trailer settings and a loading
 * fallback; if nothing resolves, the page stays blank and dismisses the loader.
 */
import { Suspense, useEffect } from 'react'
import { isPhone } from '../../app/device/platform'
import { resolveTrailerBehavior } from '../../app/items/trailerTiming'
import { memo } from '../../app/layout/layoutMemo'
import { detailRegistry } from '../../app/registries'
import { useFocusableLoaderDismiss } from '../../components/FocusableLoader'
import type { ScreenDescriptor } from '../../schemas/descriptor'
import { useHideSplitTop } from '../../screen/scrolling/useHideSplitTop'
import { DetailsLoading } from './DetailsLoading'
import type { DetailsPresentationProps } from './presentation'
import { TrailerConfigProvider } from './trailerConfig'

type Props = Omit<DetailsPresentationProps, 'styling' | 'contentDescriptor'> & { descriptor: ScreenDescriptor }

/**
 * Renders the presentation that the screen's first hero entry names. It ignores changed props, because another title
 * opens another page.
 */
export const DetailSelector = memo(
  function DetailSelector({ descriptor, ...inputs }: Props) {
    // Stays above the early return below, because hooks must run in each render.
    useHideSplitTop(isPhone())
    // A descriptor without a hero gives an empty entry, and an unresolved one an empty pair, so
    // both end in `NoPresentation`.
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
  // The hook is called in each render, but the function it returns runs as an effect only once,
  // after mounting.
  useEffect(useFocusableLoaderDismiss(), [])
  return null
}
