import { expect, test } from 'vitest'
import type { DeviceSignals } from '../../../base/app/stores/performanceStore'
import { classify } from './classify'
import { parseDevicesCatalog } from './devicesCatalog'
import type { PerfBucket } from './tierConfig'

const unknown: DeviceSignals = {
  platform: 'androidtv',
  osVersion: null,
  deviceYear: null,
  totalRamMb: null,
  cpuCores: null,
  model: null,
  modelId: null,
  isSetTopBox: false,
}

test.each([
  [{}, null],
  [{ totalRamMb: 768 }, 'lite'],
  [{ totalRamMb: 1024 }, 'balanced'],
  [{ totalRamMb: 2048 }, 'high'],
  [{ deviceYear: 2017, totalRamMb: 4096 }, 'lite'],
  [{ deviceYear: 2018, cpuCores: 2 }, 'lite'],
  [{ deviceYear: 2018, cpuCores: 4 }, 'balanced'],
  [{ deviceYear: 2021, cpuCores: 2 }, 'lite'],
  [{ deviceYear: 2021, cpuCores: 4 }, 'high'],
  [{ deviceYear: 2021, totalRamMb: 1024 }, 'balanced'],
])('a device with %o gets the tier %s', (facts, tier) => {
  const source = tier ? 'heuristic' : 'unknown'
  expect(classify({ ...unknown, ...facts }, [], undefined)).toEqual({ tier, source, pinned: false })
})

const device = { ...unknown, osVersion: '6.5', deviceYear: 2020, totalRamMb: 1500, model: 'Box 2' }

test.each<[PerfBucket['match'], boolean]>([
  [{}, true],
  [{ platforms: [] }, false],
  [{ platforms: ['androidtv'], device_year_min: 2020, device_year_max: 2020 }, true],
  [{ device_year_min: 2021 }, false],
  [{ os_version_max: '6.4' }, false],
  [{ os_version_max: 'newest' }, true],
  [{ models: ['(', '^box'] }, true],
  [{ models: ['('] }, false],
  [{ total_ram_max_mb: 1499 }, false],
  [{ set_top_box: true }, false],
])('a bucket with %o matches the device: %s', (match, matches) => {
  const { source } = classify(device, [{ name: 'bucket', tier: 'lite', pin: true, match }], undefined)
  expect(source === 'bucket').toBe(matches)
})

test("a bucket with a memory limit doesn't match a device with unknown memory", () => {
  const match = { total_ram_max_mb: 4096 }
  expect(classify(unknown, [{ name: 'bucket', tier: 'lite', pin: true, match }], undefined).source).toBe('unknown')
})

const catalogOf = (code: string, ...matches: [tier: string, match: unknown][]) =>
  parseDevicesCatalog({
    platforms: [
      { code, device_groups: matches.map(([tier, match], index) => ({ name: `${tier}-${index}`, tier, match })) },
      3,
    ],
  })

test.each([
  // The lightest tier wins, and of several groups with that tier the first.
  [
    device,
    'androidtv',
    [
      ['balanced', { year_min: 2019 }],
      ['lite', { year_max: 2020 }],
      ['lite', { year_max: 2021 }],
    ],
    'lite-1',
  ],
  [
    device,
    'androidtv',
    [
      ['lite', { year_min: 2021 }],
      ['lite', { total_ram_max_mb: 1024 }],
    ],
    undefined,
  ],
  // At least one condition must have been checked.
  [
    device,
    'androidtv',
    [
      ['lite', {}],
      ['lite', { set_top_box: false, year_max: '2020' }],
    ],
    undefined,
  ],
  [
    unknown,
    'androidtv',
    [
      ['lite', { year_max: 2020 }],
      ['lite', { model_patterns: ['Go'] }],
    ],
    undefined,
  ],
  [device, 'androidtv', [['lite', { model_patterns: ['(Go edition)?'] }]], 'lite-0'],
  [
    { ...unknown, platform: 'webos', osVersion: '4.5.0' },
    'webos',
    [['lite', { model_patterns: ['webOS 4'] }]],
    'lite-0',
  ],
  [{ ...device, platform: 'vega' }, 'vegaos', [['lite', { year_max: 2020 }]], 'lite-0'],
] as [DeviceSignals, string, [string, unknown][], string | undefined][])(
  'the matching group of the device catalogue, case %#',
  (signals, code, groups, name) => {
    expect(classify(signals, [], catalogOf(code, ...groups)).name).toBe(name)
  },
)
