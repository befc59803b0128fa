// Remembers how far the list inside a row was scrolled, and which of its cells had the focus, while the row isn't
// rendered.
import { createContext } from 'react'
import type { CellId } from '../nodes'

export type RowMemory = {
  /** The scroll offset in design units, in case the window changes its size meanwhile. */
  offset?: number
  focused?: CellId
}

export const RowMemoryContext = createContext<RowMemory | undefined>(undefined)
