import type { ReactNode } from 'react'

// Home-screen rows of the television and the intents that start from them.
export function RecommendationProvider({ children }: { children: ReactNode }) {
  return children
}
