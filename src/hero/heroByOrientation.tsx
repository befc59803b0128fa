import type { ComponentType } from 'react'
import { getOrientation } from '../app/layout/sizes'
import { useOrientation } from '../app/layout/windowDimensions'
import { DeferWhileDialogOpen } from '../app/routes/DeferWhileDialogOpen'
import type { HeroProps } from './heroProps'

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
