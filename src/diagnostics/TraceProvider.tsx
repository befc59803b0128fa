import type { ReactNode } from 'react'

type TraceSettings = { apiKey: string; appName: string; appVersion: string }

// Bug reports with a trace of what the viewer did. Off without a key.
export function TraceProvider({ children }: { children: ReactNode; settings: TraceSettings }) {
  return children
}
