// Checks the imports in `src`: they go down from layer to layer, and within a layer to the left. See ARCHITECTURE.md.
import { readdirSync, readFileSync } from 'node:fs'
import { dirname, join, relative, sep } from 'node:path'
import { fileURLToPath } from 'node:url'

/**
 * The layers from the lowest one up. A folder may only import those to its left, and what isn't listed stands on the
 * right. Services may all import each other.
 */
const LAYERS = {
  base: ['host', 'schemas', 'app'],
  services: [],
  kit: ['focus', 'styles', 'components', 'modals'],
  elements: ['downloads', 'assistant', 'tiles', 'commerce', 'playlists', 'hero', 'rails', 'epg', 'screen'],
  pages: ['diagnostics', 'player', 'details', 'audio', 'feeds', 'verticals', 'account', 'profiles'],
  shell: ['navigation', 'menus'],
}

const ORDER = Object.entries(LAYERS).flatMap(([layer, folders]) => [...folders.map(name => `${layer}/${name}`), layer])
const RELATIVE_IMPORT = /\b(?:from|import|mock)\s*\(?\s*'(\.[^']*)'/g

/** @param {string} path from `src` on */
function placeOf(path) {
  const [layer = '', folder] = path.split(sep)
  const place = `${layer}/${folder}`
  return ORDER.includes(place) ? place : layer
}

/** Returns the imports of a module that its layer forbids.
 * @param {string} path from `src` on
 * @param {string} source */
export function layerViolations(path, source) {
  const from = placeOf(path)
  if (!ORDER.includes(from)) return [`"${from}" belongs to no layer`]
  return [...source.matchAll(RELATIVE_IMPORT)].flatMap(([, name = '']) => {
    const to = placeOf(join(dirname(path), name))
    return ORDER.indexOf(to) > ORDER.indexOf(from) ? `${from} may not import ${to}: '${name}'` : []
  })
}

if (process.argv[1] === fileURLToPath(import.meta.url)) {
  const sources = fileURLToPath(new URL('../src', import.meta.url))
  for (const path of readdirSync(sources, { recursive: true, encoding: 'utf8' })) {
    if (!/\.tsx?$/.test(path)) continue
    const file = join(sources, path)
    for (const fault of layerViolations(path, readFileSync(file, 'utf8'))) {
      console.error(`${relative('.', file)}: ${fault}`)
      process.exitCode = 1
    }
  }
}
