import { afterEach, expect, test, vi } from 'vitest'
import { stubPlatform } from '../../base/app/deployment/platform.fixture'

afterEach(() => vi.unstubAllGlobals())

const LAYOUT = { columns_browser: 7, columns_mobile: 3, columns_tablet: '5', columns_television: '4' }
const UPRIGHT = { innerWidth: 768, innerHeight: 1024 }
const LENGTHWISE = { innerWidth: 1024, innerHeight: 768 }
const tablet = { isTablet: true }

test.each([
  ['androidtv', {}, {}, LAYOUT, 'Rectangle', 4],
  ['web', {}, {}, LAYOUT, 'Rectangle', 7],
  ['web', { isPwa: true }, {}, LAYOUT, 'Rectangle', 3],
  ['android', tablet, LENGTHWISE, LAYOUT, 'Widescreen', 5],
  ['android', tablet, UPRIGHT, LAYOUT, 'Rectangle', 3],
  ['android', tablet, UPRIGHT, LAYOUT, 'Square', 5],
  ['android', tablet, UPRIGHT, LAYOUT, 'Widescreen', 2],
  ['android', {}, {}, undefined, 'Rectangle', 1],
  ['androidtv', {}, {}, { columns_television: 0 }, 'Rectangle', 1],
  ['androidtv', {}, {}, { columns_television: 'many' }, 'Rectangle', 1],
])(
  'on %s with the device %j, the window %j and the layout %j, a %s grid has %i columns',
  async (platform, device, size, layout, kind, columns) => {
    stubPlatform(platform)
    Object.assign(window, size)
    const { deviceStore } = await import('../../base/app/stores/deviceStore')
    deviceStore.setState(device as object)
    const { getCorrectColumns } = await import('./gridColumns')
    expect(getCorrectColumns({ layout }, kind)).toBe(columns)
  },
)
