// Draws a hero of the descriptor in the presentation that its key names.
import { Suspense, use, useEffect } from 'react'
import { memo } from '../app/layout/layoutMemo'
import { heroRegistry } from '../app/registries'
import { ErrorBoundary } from '../focus/ErrorBoundary'
import type { ElementEntry } from '../schemas/descriptor/elements'
import { HeroFailureContext } from './heroFailure'
import type { HeroProps } from './heroProps'

export type HeroSelectorProps = Omit<HeroProps, 'styling' | 'onEmpty'> & {
  element: ElementEntry
  /** Without it, the screen is laid out anew without this hero. */
  onEmpty?: (element: ElementEntry, hasThrown?: boolean) => void
}

export const HeroSelector = memo(function HeroSelector({ element, onEmpty, ...props }: HeroSelectorProps) {
  const onFailure = use(HeroFailureContext)
  const leave = onEmpty ?? onFailure
  const [key, Presentation] = heroRegistry.resolve(element) ?? []
  useEffect(() => {
    if (!key) leave(element)
  }, [key, element, leave])
  if (!Presentation) return null
  return (
    <ErrorBoundary place="element" resetKey={element} onError={() => leave(element, true)}>
      <Suspense>
        <Presentation {...props} styling={element?.[key as keyof typeof element]} onEmpty={() => leave(element)} />
      </Suspense>
    </ErrorBoundary>
  )
})
