import type { ReactNode } from 'react'

type SpeedTestConfig = {
  unit: string
  bufferSize: number
  token: string
  timeout: number
  https: boolean
  urlCount: number
}

// The speed test of the settings pages.
export function RnSpeedTestProvider({ children }: { children: ReactNode; initialConfig: SpeedTestConfig }) {
  return children
}
