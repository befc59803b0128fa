// Provides the speed test of the network connection to all pages.
import { createContext, type ReactNode, useContext, useState } from 'react'
import { addresses } from '../../base/app/deployment/globals'

type SpeedTestConfig = {
  unit: 'Mbps'
  /** Maximum duration of a measurement, in milliseconds. */
  timeout: number
}

type SpeedTest = {
  unit: SpeedTestConfig['unit']
  performTest: (onSpeed: (speed: number) => void, onError: (error: unknown) => void) => void
}

const SpeedTestContext = createContext<SpeedTest | undefined>(undefined)

export const useSpeedTest = () => useContext(SpeedTestContext)

export function RnSpeedTestProvider(props: { children: ReactNode; initialConfig: SpeedTestConfig }) {
  const [speedTest] = useState<SpeedTest>(() => {
    const { unit, timeout } = props.initialConfig
    return {
      unit,
      performTest: (onSpeed, onError) =>
        void import('../../services/diagnostics/measureSpeed')
          .then(({ measureSpeed }) => measureSpeed(addresses().speedTest, timeout))
          .then(onSpeed, onError),
    }
  })
  return <SpeedTestContext value={speedTest}>{props.children}</SpeedTestContext>
}
