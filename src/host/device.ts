// What is known about the device. A browser tells little: the rest are the placeholders that devices without such a
// fact answer, and random ids that last as long as the browser's storage.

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

/** Facts that a test gives hold over the browser's. */
const given = testSwitch<Partial<DeviceFacts>>('device', {})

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

/** What their browsers hint at is the version of the kernel. */
const TELEVISIONS = ['Tizen', 'webOS']

const DEVICE_TYPES: [type: DeviceType, mark: RegExp][] = [
  ['Tv', /TV\b|Tizen|Web0S|BRAVIA|\bAFT|CrKey/],
  ['Headset', /OculusBrowser|Quest/],
  ['Tablet', /iPad|Android(?!.*Mobile)/],
  ['Handset', /Mobile/],
]

/** System, version, model and type as a user agent tells them; empty texts for what it doesn't say. */
export function parseUserAgent(userAgent: string) {
  const [systemName, systemMark] = SYSTEMS.find(([, mark]) => mark.test(userAgent)) ?? ['', /$/]
  const model = /Android [^;)]*; ([^;)]+?)(?: Build\/|[;)])/.exec(userAgent)?.[1] ?? /iPhone|iPad/.exec(userAgent)?.[0]
  return {
    systemName,
    version: systemMark.exec(userAgent)?.[1]?.replaceAll('_', '.') ?? '',
    // "K" stands in the user agent of every Android device whose browser keeps the model to itself.
    model: model === undefined || model === 'K' ? '' : model,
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

/** An iPad calls itself a Mac, but no Mac has a touch screen. */
const IPAD = { systemName: 'iOS', version: '', model: 'iPad', deviceType: 'Tablet' }

function facts() {
  const told = parseUserAgent(deviceInfo.userAgent())
  return told.systemName === 'macOS' && deviceInfo.maxTouchPoints() > 1 ? IPAD : told
}

export const deviceInfo = {
  getModel: async (): Promise<string> => given.model ?? (facts().model || (await hint('model')) || ''),
  /** Of the operating system. Browsers freeze the one in the user agent, so their hint comes first. */
  async getReadableVersion(): Promise<string> {
    const { systemName, version } = facts()
    const hinted = TELEVISIONS.includes(systemName) ? undefined : await hint('platformVersion')
    return given.readableVersion ?? (hinted || version)
  },
  getSystemName: (): string => given.systemName ?? facts().systemName,
  getBaseOs: async (): Promise<string> => given.baseOs ?? facts().systemName,
  getUniqueId: async (): Promise<string> => given.uniqueId ?? persistentId('device-id', randomId),
  getSerialNumber: async (): Promise<string> => given.serialNumber ?? 'unknown',
  getMacAddress: async (): Promise<string> => given.macAddress ?? '02:00:00:00:00:00',
  getDeviceType: (): string => given.deviceType ?? facts().deviceType,
  /** In bytes. */
  getTotalMemory: async (): Promise<number | undefined> => {
    const gigabytes = browser()?.deviceMemory
    return given.totalMemory ?? (gigabytes && gigabytes * 2 ** 30)
  },
  /** In bytes. No browser tells it. */
  getUsedMemory: async (): Promise<number | undefined> => given.usedMemory,
  processorCount: (): number | undefined => given.processorCount ?? browser()?.hardwareConcurrency,
  /** What the scripts use and may use, in bytes. Only some browsers tell it. */
  scriptHeap(): { used: number; limit: number } | undefined {
    const { memory } = performance as Performance & { memory?: ScriptMemory }
    return given.scriptHeap ?? (memory && { used: memory.usedJSHeapSize, limit: memory.jsHeapSizeLimit })
  },
  /** Of the Android system that the device was first sold with. No browser tells it. */
  getFirstApiLevel: async (): Promise<number | undefined> => given.firstApiLevel,
  /** The maker's name of an Apple device, such as "AppleTV6,2". No browser tells it. */
  getDeviceId: async (): Promise<string | undefined> => given.deviceId,
  isTablet: (): boolean => given.isTablet ?? deviceInfo.getDeviceType() === 'Tablet',
  isHeadset: (): boolean => given.isHeadset ?? deviceInfo.getDeviceType() === 'Headset',
  /** The system of a computer, by the browser's hint or else by its user agent. */
  desktopSystem(): 'windows' | 'macos' | undefined {
    const hinted = given.userAgent ? undefined : browser()?.userAgentData?.platform?.toLowerCase()
    if (hinted === 'windows' || hinted === 'macos') return hinted
    if (/windows/i.test(deviceInfo.userAgent())) return 'windows'
    return /macintosh|mac os/i.test(deviceInfo.userAgent()) ? 'macos' : undefined
  },
  userAgent: (): string => given.userAgent ?? browser()?.userAgent ?? '',
  maxTouchPoints: (): number => given.maxTouchPoints ?? browser()?.maxTouchPoints ?? 0,
  coarsePointer: (): boolean => given.coarsePointer ?? matches('(hover: none) and (pointer: coarse)'),
  /** The viewer has asked for it. */
  reducedMotion: (): boolean => matches('(prefers-reduced-motion: reduce)'),
  platformText: (): string => given.platformText ?? browser()?.platform ?? '',
}

/** Tells a returning browser from others. */
export const getVisitorId = async (): Promise<string> => given.visitorId ?? persistentId('visitor-id', randomId)
