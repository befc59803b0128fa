// Renders a hero of the descriptor with the component that is registered for its key.
import { Suspense, useEffect } from 'react'
import { memo } from '../../base/app/layout/layoutMemo'
import { heroRegistry } from '../../base/app/registries'
import type { HeroEntry } from '../../base/schemas/descriptor/elements'
import { ErrorBoundary } from '../../kit/focus/ErrorBoundary'
import type { HeroProps } from './props'

export type HeroSelectorProps = Omit<HeroProps, 'styling' | 'onEmpty'> & {
  element: HeroEntry
  /** Called when the hero has failed or has nothing to show. */
  onEmpty: (element: HeroEntry, hasThrown?: boolean) => void
}

export const HeroSelector = memo(function HeroSelector({ element, onEmpty, ...props }: HeroSelectorProps) {
  const [key, Presentation] = heroRegistry.resolve(element) ?? []
  useEffect(() => {
    if (!key) onEmpty(element)
  }, [key, element, onEmpty])
  if (!Presentation) return null
  return (
    <ErrorBoundary level="element" resetKey={element} onError={() => onEmpty(element, true)}>
      <Suspense>
        <Presentation {...props} styling={element?.[key as keyof typeof element]} onEmpty={() => onEmpty(element)} />
      </Suspense>
    </ErrorBoundary>
  )
})
