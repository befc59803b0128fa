// Whether a grid shares its page with rails. The page provides this before the grid's code has loaded.
import { createContext } from 'react'

/** A page with rails scrolls as a whole, so its grid needs the height of a full row, however little space remains. */
export const PageHasRailsContext = createContext(false)
