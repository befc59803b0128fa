import type { ComponentType } from 'react'
import { isPortraitLayout } from '../app/layout/sizes'
import { useOrientation } from '../app/layout/windowDimensions'
import { DeferWhileDialogOpen } from '../app/routes/DeferWhileDialogOpen'
import type { HeroProps } from './heroProps'

type Form = ComponentType<HeroProps> & { preload: () => void }

/** A hero of two forms. A device fetches only the one that it shows. */
export function byOrientation(Landscape: Form, Portrait: Form): Form {
  function Hero(props: HeroProps) {
    return (
      <DeferWhileDialogOpen value={useOrientation()}>
        {orientation => (orientation === 'portrait' ? <Portrait {...props} /> : <Landscape {...props} />)}
      </DeferWhileDialogOpen>
    )
  }
  return Object.assign(Hero, { preload: () => (isPortraitLayout() ? Portrait : Landscape).preload() })
}
