import type { ReactNode } from 'react'
import { Freeze } from './freezableContext'
import { InsetsContext } from './insets'
import { LayoutVersionContext } from './layoutMemo'
import { ClearanceContext } from './navigationClearance'

type Props = { isFrozen: boolean; children: ReactNode }

/** Spares a covered page the re-rendering for a new window size. */
export const FreezeLayout = ({ isFrozen, children }: Props) => (
  <Freeze of={LayoutVersionContext} isFrozen={isFrozen}>
    <Freeze of={InsetsContext} isFrozen={isFrozen}>
      <Freeze of={ClearanceContext} isFrozen={isFrozen}>
        {children}
      </Freeze>
    </Freeze>
  </Freeze>
)
