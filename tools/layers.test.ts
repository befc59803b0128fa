import { expect, test } from 'vitest'
import { layerViolations } from './layers.mjs'

test.each([
  ['rails/Rail.tsx', '../tiles/Square', true],
  ['tiles/Square.tsx', '../rails/Rail', false],
  ['tiles/Square.tsx', '../player/service/preview', true],
  ['content/guide/rows.ts', '../../profiles/service/lists', true],
  ['player/service/media/core.ts', '../sources', true],
  ['player/service/core.ts', '../controls/Scrubber', false],
  ['profiles/service/lists.ts', '../../components/Text', false],
  ['app/event.ts', '../content/fetchJson', false],
  ['helpers/anything.ts', '../app/event', false],
])('%s importing %s is allowed: %s', (path, name, isAllowed) => {
  for (const source of [`import { a } from '${name}'`, `const a = await import('${name}')`]) {
    expect(layerViolations(path, source).length === 0).toBe(isAllowed)
  }
})
