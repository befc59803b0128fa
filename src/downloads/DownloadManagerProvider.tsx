import type { ReactNode } from 'react'

// The download queue.
export function DownloadManagerProvider({ children }: { children: ReactNode }) {
  return children
}
