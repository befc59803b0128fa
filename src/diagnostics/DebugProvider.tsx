import { createContext, type ReactNode, useContext } from 'react'

// `bundleUpdateTS`: when the descriptor was last changed by hand; navigation is then built anew.
const DebugContext = createContext({ bundleUpdateTS: 0 })

export const useDebugWindow = () => useContext(DebugContext)

// The hidden window in which a tester changes layouts. Until it is built nothing is ever changed.
export function DebugProvider({ children }: { children: ReactNode }) {
  return children
}
