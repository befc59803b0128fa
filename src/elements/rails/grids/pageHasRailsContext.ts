import { createContext } from 'react'

/** With `true`, a grid is at least as high as a full row. */
export const PageHasRailsContext = createContext(false)
