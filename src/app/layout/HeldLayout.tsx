import type { ReactNode } from 'react'
import { DrawnForContext } from './drawnFor'
import { Hold } from './heldContext'
import { InsetsContext } from './insets'
import { ClearanceContext } from './navigationClearance'

type Props = { isHeld: boolean; children: ReactNode }

/** A covered page isn't touched until it is in front: it keeps the sizes, texts and room that it was drawn for. */
export const HeldLayout = ({ isHeld, children }: Props) => (
  <Hold of={DrawnForContext} isHeld={isHeld}>
    <Hold of={InsetsContext} isHeld={isHeld}>
      <Hold of={ClearanceContext} isHeld={isHeld}>
        {children}
      </Hold>
    </Hold>
  </Hold>
)
