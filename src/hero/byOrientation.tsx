import type { ComponentType } from 'react'
import { isPortraitLayout } from '../app/layout/sizes'
import { useOrientation } from '../app/layout/windowDimensions'
import { BetweenDialogs } from '../app/routes/BetweenDialogs'
import type { HeroProps } from './heroProps'

type Form = ComponentType<HeroProps> & { preload: () => void }

/** A hero of two forms. A device fetches only the one that it shows. */
export function byOrientation(Landscape: Form, Portrait: Form): Form {
  function Hero(props: HeroProps) {
    return (
      <BetweenDialogs value={useOrientation()}>
        {orientation => (orientation === 'portrait' ? <Portrait {...props} /> : <Landscape {...props} />)}
      </BetweenDialogs>
    )
  }
  return Object.assign(Hero, { preload: () => (isPortraitLayout() ? Portrait : Landscape).preload() })
}
