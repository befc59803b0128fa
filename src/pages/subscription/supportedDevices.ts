export type SupportedDeviceGroup = { labelKey: string; devices: string[] }

/** The text key of each group's heading, the field with its flags, and the names of its devices with their flags. */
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

/** Operators write flags in different ways, such as "yes" or 1. */
const isOn = (flag: unknown): boolean =>
  typeof flag === 'string' ? ['true', '1', 'yes'].includes(flag.trim().toLowerCase()) : flag === true || isNonZero(flag)

const isNonZero = (flag: unknown) => typeof flag === 'number' && flag !== 0

export function getSupportedDeviceGroups(devices: object | null | undefined): SupportedDeviceGroup[] {
  const groups = (devices ?? {}) as Record<string, Record<string, unknown> | null | undefined>
  return GROUPS.map(([labelKey, group, names]) => ({
    labelKey,
    devices: names.filter(([, ...flags]) => flags.some(flag => isOn(groups[group]?.[flag]))).map(([name]) => name),
  })).filter(({ devices }) => devices.length > 0)
}
