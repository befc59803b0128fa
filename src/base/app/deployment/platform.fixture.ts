import { vi } from 'vitest'

/** Modules imported after this call belong to a build for that platform. */
export function stubPlatform(PLATFORM: string): void {
  vi.resetModules()
  vi.stubGlobal(
    'window',
    Object.assign(new EventTarget(), {
      document: new EventTarget(),
      PLATFORM,
      AppPackageID: 'com.velqora.apps',
      innerWidth: 960,
      innerHeight: 540,
    }),
  )
}
