import type { ComponentType } from 'react'
import { getOrientation } from '../../base/app/layout/sizes'
import { useOrientation } from '../../base/app/layout/windowDimensions'
import { DeferWhileDialogOpen } from '../../base/app/routes/DeferWhileDialogOpen'
import type { HeroProps } from './props'

type HeroComponent = ComponentType<HeroProps> & { preload: () => void }

/** A hero with a landscape and a portrait layout, whose code is loaded separately. */
export function heroByOrientation(Landscape: HeroComponent, Portrait: HeroComponent) {
  function Hero(props: HeroProps) {
    return (
      <DeferWhileDialogOpen value={useOrientation()}>
        {orientation => (orientation === 'portrait' ? <Portrait {...props} /> : <Landscape {...props} />)}
      </DeferWhileDialogOpen>
    )
  }
  return Object.assign(Hero, {
    preload: (orientation = getOrientation()) => (orientation === 'portrait' ? Portrait : Landscape).preload(),
  })
}
