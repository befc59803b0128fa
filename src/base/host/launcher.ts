/*
 * Answers for a platform without a launcher: no applications, no system settings, and a rejected
 * promise for opening either.
 */
import { testSwitch } from './testSwitch'

export type InstalledApp = {
  label: string
  packageName: string
  banner?: string
  icon?: string
  accentColor?: string
  version?: string
}

/**
 * A function, because a promise rejected at load would count as unhandled.
 */
const noLauncher = () => Promise.reject(new Error('This platform has no launcher'))

/** The other applications of a television, and its system settings. */
export const launcher = testSwitch('launcher', {
  installedApps: (): Promise<InstalledApp[]> => Promise.resolve([]),
  launch: (_packageName: string): Promise<void> => noLauncher(),
  hasSystemSettings: (): boolean => false,
  openSystemSettings: (): Promise<void> => noLauncher(),
})
