// What a row of a page keeps while it isn't drawn: how far its list was scrolled, and what had the focus in it.
import { createContext } from 'react'
import type { CellPosition } from '../nodes'

export type RowMemory = {
  /** In design units: the window may get another size meanwhile. */
  offset?: number
  focused?: CellPosition
}

export const RowMemoryContext = createContext<RowMemory | undefined>(undefined)
