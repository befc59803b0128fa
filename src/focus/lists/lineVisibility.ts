// Lines of a television's page that are out of sight: they are drawn ahead, but not painted, and their pictures wait.
import { createContext } from 'react'

export type LineVisibility = { isFar: boolean }

/** Of the line that holds a component; undefined where nothing is drawn ahead. */
export const LineVisibilityContext = createContext<LineVisibility | undefined>(undefined)
