// Whether and when the trailer of a details page starts automatically.
import { createContext, useContext } from 'react'
import { resolveTrailerBehavior } from '../../../base/app/items/trailerTiming'

const TrailerConfigContext = createContext(resolveTrailerBehavior(undefined))

export const TrailerConfigProvider = TrailerConfigContext.Provider
export const useTrailerConfig = () => useContext(TrailerConfigContext)
