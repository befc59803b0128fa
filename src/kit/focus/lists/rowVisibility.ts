// Whether a row of a television's page is far from the viewport, and therefore not painted.
import { createContext } from 'react'

export type RowVisibility = { isFar: boolean }

/** The visibility of the row that holds a component; undefined except on televisions. */
export const RowVisibilityContext = createContext<RowVisibility | undefined>(undefined)
