// Facts about the device, some of which are placeholders or random ids.

import { pageGlobal } from './page'
import { persistentId } from './stored/persistentId'
import { testSwitch } from './testSwitch'

type DeviceType = 'Tv' | 'Headset' | 'Tablet' | 'Handset' | 'Desktop'

type DeviceFacts = {
  model: string
  readableVersion: string
  systemName: string
  baseOs: string
  uniqueId: string
  serialNumber: string
  macAddress: string
  deviceType: string
  totalMemory: number
  usedMemory: number
  processorCount: number
  scriptHeap: { used: number; limit: number }
  firstApiLevel: number
  deviceId: string
  isTablet: boolean
  isHeadset: boolean
  userAgent: string
  maxTouchPoints: number
  coarsePointer: boolean
  platformText: string
  visitorId: string
}

/** Facts that a test has set. */
const overrides = testSwitch<Partial<DeviceFacts>>('device', {})

type Hints = { model?: string; platformVersion?: string }
type ScriptMemory = { usedJSHeapSize: number; jsHeapSizeLimit: number }
const matches = (query: string) => typeof window !== 'undefined' && window.matchMedia?.(query).matches === true

type Browser = Navigator & {
  deviceMemory?: number
  userAgentData?: { platform?: string; getHighEntropyValues(names: string[]): Promise<Hints> }
}
const browser = () => pageGlobal('navigator') as Browser | undefined

// The first match counts: many user agents name several systems.
const SYSTEMS: [name: string, mark: RegExp][] = [
  ['Tizen', /Tizen ?([\d.]*)/],
  ['webOS', /Web0S|webOS/],
  ['Android', /Android ?([\d.]*)/],
  ['iOS', /(?:iPhone|iPad|iPod).*? OS ([\d_]+)/],
  ['Chrome OS', /CrOS \S+ ([\d.]+)/],
  ['Windows', /Windows NT ([\d.]+)/],
  ['macOS', /Mac OS X ([\d_.]+)/],
  ['Linux', /Linux/],
]

/** The version of these systems isn't read from the browser's hint, which may contain that of the kernel. */
const TELEVISIONS = ['Tizen', 'webOS']

const DEVICE_TYPES: [type: DeviceType, mark: RegExp][] = [
  ['Tv', /TV\b|Tizen|Web0S|BRAVIA|\bAFT|CrKey/],
  ['Headset', /OculusBrowser|Quest/],
  ['Tablet', /iPad|Android(?!.*Mobile)/],
  ['Handset', /Mobile/],
]

/** The system, version, model and type of a device, according to its user agent. */
export function parseUserAgent(userAgent: string) {
  const [systemName, systemMark] = SYSTEMS.find(([, mark]) => mark.test(userAgent)) ?? ['', /$/]
  const model = /Android [^;)]*; ([^;)]+?)(?: Build\/|[;)])/.exec(userAgent)?.[1] ?? /iPhone|iPad/.exec(userAgent)?.[0]
  return {
    systemName,
    version: systemMark.exec(userAgent)?.[1]?.replaceAll('_', '.') ?? '',
    // Leaves out what isn't a model: Chrome on Android may have "K" in its place, and Firefox "Mobile" or "Tablet".
    model: model === undefined || /^(K|Mobile|Tablet)$/.test(model) ? '' : model,
    deviceType: DEVICE_TYPES.find(([, mark]) => mark.test(userAgent))?.[0] ?? 'Desktop',
  }
}

async function hint(name: keyof Hints): Promise<string | undefined> {
  const hints = await browser()
    ?.userAgentData?.getHighEntropyValues([name])
    .catch(() => undefined)
  return hints?.[name]
}

const randomId = () =>
  Array.from(crypto.getRandomValues(new Uint8Array(16)), byte => byte.toString(16).padStart(2, '0')).join('')

/** Replaces the facts about a Mac with a touch screen, which is an iPad whose browser claims to run on a Mac. */
const IPAD = { systemName: 'iOS', version: '', model: 'iPad', deviceType: 'Tablet' }

function facts() {
  const parsed = parseUserAgent(deviceInfo.userAgent())
  return parsed.systemName === 'macOS' && deviceInfo.maxTouchPoints() > 1 ? IPAD : parsed
}

export const deviceInfo = {
  getModel: async (): Promise<string> => overrides.model ?? (facts().model || (await hint('model')) || ''),
  /** Many browsers freeze the system's version in the user agent, so their hint comes first. */
  async getReadableVersion(): Promise<string> {
    const { systemName, version } = facts()
    const hinted = TELEVISIONS.includes(systemName) ? undefined : await hint('platformVersion')
    return overrides.readableVersion ?? (hinted || version)
  },
  getSystemName: (): string => overrides.systemName ?? facts().systemName,
  getBaseOs: async (): Promise<string> => overrides.baseOs ?? facts().systemName,
  getUniqueId: async (): Promise<string> => overrides.uniqueId ?? persistentId('device-id', randomId),
  getSerialNumber: async (): Promise<string> => overrides.serialNumber ?? 'unknown',
  getMacAddress: async (): Promise<string> => overrides.macAddress ?? '02:00:00:00:00:00',
  getDeviceType: (): string => overrides.deviceType ?? facts().deviceType,
  /** In bytes. */
  getTotalMemory: async (): Promise<number | undefined> => {
    const gigabytes = browser()?.deviceMemory
    return overrides.totalMemory ?? (gigabytes && gigabytes * 2 ** 30)
  },
  /** In bytes; undefined in browsers. */
  getUsedMemory: async (): Promise<number | undefined> => overrides.usedMemory,
  processorCount: (): number | undefined => overrides.processorCount ?? browser()?.hardwareConcurrency,
  /** In bytes; undefined in browsers that aren't based on Chromium. */
  scriptHeap(): { used: number; limit: number } | undefined {
    const { memory } = performance as Performance & { memory?: ScriptMemory }
    return overrides.scriptHeap ?? (memory && { used: memory.usedJSHeapSize, limit: memory.jsHeapSizeLimit })
  },
  /** The API level of the Android version that the device was sold with; undefined in browsers. */
  getFirstApiLevel: async (): Promise<number | undefined> => overrides.firstApiLevel,
  /** The model identifier of an Apple device, such as "AppleTV6,2"; undefined in browsers. */
  getDeviceId: async (): Promise<string | undefined> => overrides.deviceId,
  isTablet: (): boolean => overrides.isTablet ?? deviceInfo.getDeviceType() === 'Tablet',
  isHeadset: (): boolean => overrides.isHeadset ?? deviceInfo.getDeviceType() === 'Headset',
  /** The system of a computer, by the browser's hint or else by its user agent. */
  desktopSystem(): 'windows' | 'macos' | undefined {
    const hinted = overrides.userAgent ? undefined : browser()?.userAgentData?.platform?.toLowerCase()
    if (hinted === 'windows' || hinted === 'macos') return hinted
    if (/windows/i.test(deviceInfo.userAgent())) return 'windows'
    return /macintosh|mac os/i.test(deviceInfo.userAgent()) ? 'macos' : undefined
  },
  userAgent: (): string => overrides.userAgent ?? browser()?.userAgent ?? '',
  maxTouchPoints: (): number => overrides.maxTouchPoints ?? browser()?.maxTouchPoints ?? 0,
  coarsePointer: (): boolean => overrides.coarsePointer ?? matches('(hover: none) and (pointer: coarse)'),
  /** Whether the viewer has asked the system for less motion. */
  reducedMotion: (): boolean => matches('(prefers-reduced-motion: reduce)'),
  platformText: (): string => overrides.platformText ?? browser()?.platform ?? '',
}

/** The id by which a returning browser is recognised. */
export const getVisitorId = async (): Promise<string> => overrides.visitorId ?? persistentId('visitor-id', randomId)
