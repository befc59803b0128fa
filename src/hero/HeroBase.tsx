// What all heroes have in common: their items, what their buttons do, and the dialogs that those may open.
import { type ReactNode, useEffect, useEffectEvent, useMemo } from 'react'
import { usePressGates } from '../commerce/usePressGates'
import { type HeroActions, heroActions } from './buttons/heroActions'
import type { HeroProps } from './heroProps'
import { type HeroItem, useHeroData } from './items/heroData'
import type { HeroStyling } from './items/heroStyling'

/** What the slides of a presentation are drawn from. There is at least one item. */
export type SlidesProps = Omit<HeroProps, 'styling' | 'onEmpty'> & {
  items: HeroItem[]
  styling: HeroStyling
  actions: HeroActions
  /** A dialog is open about the slide that shows. */
  isHeld: boolean
}

type Props = HeroProps & { children: (slides: SlidesProps) => ReactNode }

export function HeroBase({ styling: described, onEmpty, children, ...props }: Props) {
  const { data, styling } = useHeroData(described)
  const { gates, dialog } = usePressGates()
  const actions = useMemo(() => heroActions(styling, gates), [styling, gates])
  const isEmpty = data?.length === 0
  const reportEmpty = useEffectEvent(onEmpty)
  useEffect(() => {
    if (isEmpty) reportEmpty()
  }, [isEmpty])
  if (!data?.length) return null
  return (
    <>
      {children({ ...props, items: data, styling, actions, isHeld: Boolean(dialog) })}
      {dialog}
    </>
  )
}
