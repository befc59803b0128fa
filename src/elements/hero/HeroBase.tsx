// Loads the items of a hero, and provides the actions of its buttons.
import { type ReactNode, useEffect, useEffectEvent, useMemo } from 'react'
import { usePressGates } from '../commerce/usePressGates'
import { type HeroActions, heroActions } from './buttons/heroActions'
import { type HeroItem, useHeroData } from './items/heroData'
import { useHeroTime } from './items/heroProgram'
import type { HeroStyling } from './items/heroStyling'
import type { HeroProps } from './props'

/** `items` has at least one item. */
export type SlidesProps = Omit<HeroProps, 'styling' | 'onEmpty'> & {
  items: HeroItem[]
  styling: HeroStyling
  actions: HeroActions
  /** The time for which the hero chooses the programmes of its channels, in unix seconds. */
  time: number
  /** Whether a dialog about the visible slide is open. */
  isFrozen: boolean
}

const NO_ITEMS: HeroItem[] = []

type Props = HeroProps & { children: (slides: SlidesProps) => ReactNode }

export function HeroBase({ styling: descriptor, onEmpty, children, ...props }: Props) {
  const { data, styling } = useHeroData(descriptor)
  const time = useHeroTime(data ?? NO_ITEMS)
  const { gates, dialog } = usePressGates()
  const actions = useMemo(() => heroActions(styling, gates), [styling, gates])
  const isEmpty = data?.length === 0
  const notifyEmpty = useEffectEvent(onEmpty)
  useEffect(() => {
    if (isEmpty) notifyEmpty()
  }, [isEmpty])
  if (!data?.length) return null
  return (
    <>
      {children({ ...props, items: data, styling, actions, time, isFrozen: Boolean(dialog) })}
      {dialog}
    </>
  )
}
