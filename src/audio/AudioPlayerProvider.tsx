import type { ReactNode } from 'react'

// The audio that goes on playing while screens change.
export function AudioPlayerProvider({ children }: { children: ReactNode }) {
  return children
}
