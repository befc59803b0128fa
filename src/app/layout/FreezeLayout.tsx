import type { ReactNode } from 'react'
import { Freeze } from './freezableContext'
import { InsetsContext } from './insets'
import { LayoutVersionContext } from './layoutMemo'
import { ClearanceContext } from './navigationClearance'

type Props = { isHeld: boolean; children: ReactNode }

/** A covered page doesn't re-render for a new window size, language or menu size until it is in front again. */
export const FreezeLayout = ({ isHeld, children }: Props) => (
  <Freeze of={LayoutVersionContext} isFrozen={isHeld}>
    <Freeze of={InsetsContext} isFrozen={isHeld}>
      <Freeze of={ClearanceContext} isFrozen={isHeld}>
        {children}
      </Freeze>
    </Freeze>
  </Freeze>
)
