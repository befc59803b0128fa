// What a row of a page keeps while it isn't drawn: how far its list was scrolled, and what had the focus in it.
import { createContext } from 'react'
import type { Place } from '../nodes'

export type RowMemory = {
  /** In design units: the window may get another size meanwhile. */
  offset?: number
  focused?: Place
}

export const RowMemoryContext = createContext<RowMemory | undefined>(undefined)
