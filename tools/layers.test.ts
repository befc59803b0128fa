import { expect, test } from 'vitest'
import { layerViolations } from './layers.mjs'

test.each([
  ['elements/rails/Rail.tsx', '../elements/tiles/Square', true],
  ['elements/tiles/Square.tsx', '../elements/rails/Rail', false],
  ['elements/tiles/Square.tsx', '../player/service/preview', true],
  ['content/guide/rows.ts', '../../services/profiles/lists', true],
  ['player/service/media/core.ts', '../sources', true],
  ['player/service/core.ts', '../controls/Scrubber', false],
  ['profiles/service/lists.ts', '../../components/Text', false],
  ['base/app/event.ts', '../services/content/fetchJson', false],
  ['helpers/anything.ts', '../base/app/event', false],
])('%s importing %s is allowed: %s', (path, name, isAllowed) => {
  for (const source of [`import { a } from '${name}'`, `const a = await import('${name}')`]) {
    expect(layerViolations(path, source).length === 0).toBe(isAllowed)
  }
})
