import type { ReactNode } from 'react'
import { Freeze } from './freezableContext'
import { InsetsContext } from './insets'
import { LayoutVersionContext } from './layoutMemo'
import { ClearanceContext } from './navigationClearance'

type Props = { isHeld: boolean; children: ReactNode }

/** A covered page isn't touched until it is in front: it keeps the sizes, texts and room that it was drawn for. */
export const FreezeLayout = ({ isHeld, children }: Props) => (
  <Freeze of={LayoutVersionContext} isHeld={isHeld}>
    <Freeze of={InsetsContext} isHeld={isHeld}>
      <Freeze of={ClearanceContext} isHeld={isHeld}>
        {children}
      </Freeze>
    </Freeze>
  </Freeze>
)
