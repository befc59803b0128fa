// Whether the row around a tile lets it load its picture.
import { createContext, useContext } from 'react'

/** `null`: no row decides for the tile. */
export const RailRowHydratedContext = createContext<boolean | null>(null)

export const useRailRowHydration = () => useContext(RailRowHydratedContext)

/** On a television the row has asked the gate already. */
export const shouldConsultHoldGate = (isNativeTV: boolean, isRowGoverned: boolean): boolean =>
  !(isNativeTV && isRowGoverned)
