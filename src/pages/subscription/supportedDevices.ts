// On which kinds of device a subscription may be used.

export type SupportedDeviceGroup = { labelKey: string; devices: string[] }

/** By the key of its heading: where a group's flags stand, and the name of each device by its flags. */
const GROUPS: [labelKey: string, group: string, names: [name: string, ...flags: string[]][]][] = [
  [
    'mediaplayer',
    'mediaplayers',
    [
      ['Roku', 'roku'],
      ['AndroidTV', 'androidtv'],
      ['FireTV', 'firetv'],
      ['AppleTV', 'appletv', 'tvos'],
    ],
  ],
  [
    'phones',
    'phones',
    [
      ['iPhone', 'ios'],
      ['Android', 'android'],
      ['Windows', 'windows'],
    ],
  ],
  [
    'tablets',
    'tablets',
    [
      ['iPad', 'ios'],
      ['Android', 'android'],
      ['Windows', 'windows'],
    ],
  ],
  [
    'smarttv',
    'smart_tvs',
    [
      ['Samsung Tizen', 'tizen'],
      ['LG WebOS', 'webos'],
      ['Hisense Vidaa', 'vidaa'],
      ['Philips TitanOS', 'titanos'],
    ],
  ],
  [
    'stb',
    'stb',
    [
      ['Linux', 'linux'],
      ['Android', 'android'],
    ],
  ],
  [
    'desktop',
    'web',
    [
      ['MacOS', 'osx'],
      ['Windows', 'windows'],
    ],
  ],
]

/** Operators' systems write flags in many ways. */
const isOn = (flag: unknown): boolean =>
  typeof flag === 'string' ? ['true', '1', 'yes'].includes(flag.trim().toLowerCase()) : flag === true || isCount(flag)

const isCount = (flag: unknown) => typeof flag === 'number' && flag !== 0

export function getSupportedDeviceGroups(devices: object | null | undefined): SupportedDeviceGroup[] {
  const groups = (devices ?? {}) as Record<string, Record<string, unknown> | null | undefined>
  return GROUPS.map(([labelKey, group, names]) => ({
    labelKey,
    devices: names.filter(([, ...flags]) => flags.some(flag => isOn(groups[group]?.[flag]))).map(([name]) => name),
  })).filter(({ devices }) => devices.length > 0)
}
