import type { ComponentType } from 'react'
import { isPortraitLayout } from '../app/layout/sizes'
import { useOrientation } from '../app/layout/windowDimensions'
import { DeferWhileDialogOpen } from '../app/routes/DeferWhileDialogOpen'
import type { HeroProps } from './heroProps'

type HeroComponent = ComponentType<HeroProps> & { preload: () => void }

/** A hero with a landscape and a portrait layout. Only the code of the visible one is loaded. */
export function heroByOrientation(Landscape: HeroComponent, Portrait: HeroComponent): HeroComponent {
  function Hero(props: HeroProps) {
    return (
      <DeferWhileDialogOpen value={useOrientation()}>
        {orientation => (orientation === 'portrait' ? <Portrait {...props} /> : <Landscape {...props} />)}
      </DeferWhileDialogOpen>
    )
  }
  return Object.assign(Hero, { preload: () => (isPortraitLayout() ? Portrait : Landscape).preload() })
}
