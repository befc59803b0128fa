import { expect, test } from 'vitest'
import { layerViolations } from './layers.mjs'

test.each([
  ['elements/rails/Rail.tsx', '../tiles/Square', true],
  ['elements/tiles/Square.tsx', '../rails/Rail', false],
  ['elements/tiles/Square.tsx', '../../services/player/preview', true],
  ['services/content/guide/rows.ts', '../../profiles/lists', true],
  ['services/player/core.ts', '../../pages/player/controls/Scrubber', false],
  ['services/profiles/lists.ts', '../../kit/components/Text', false],
  ['base/app/event.ts', '../../services/content/fetchJson', false],
  ['helpers/anything.ts', '../base/app/event', false],
])('%s importing %s is allowed: %s', (path, name, isAllowed) => {
  for (const source of [`import { a } from '${name}'`, `const a = await import('${name}')`]) {
    expect(layerViolations(path, source).length === 0).toBe(isAllowed)
  }
})
