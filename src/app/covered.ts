import { createContext, useContext } from 'react'

// True below a scene that another one covers. Covered scenes stay mounted, but don't answer keys.
export const CoveredContext = createContext(false)

export const useCovered = () => useContext(CoveredContext)
