// Whether a grid shares its page with rails. The page knows it before the code of its grid has come.
import { createContext } from 'react'

/** The page has rails too, and scrolls as a whole: then a grid needs room for a row, whatever they leave. */
export const PageHasRailsContext = createContext(false)
