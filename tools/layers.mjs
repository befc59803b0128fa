// Checks the imports in `src`: a folder may import lower layers, and folders to its left in the same layer. See
// ARCHITECTURE.md.
import { readdirSync, readFileSync } from 'node:fs'
import { dirname, join, relative, sep } from 'node:path'
import { fileURLToPath } from 'node:url'

/** `content` and the folder `service` of every feature. They may all import each other. */
const SERVICES = 'services'

const LAYERS = [
  ['host', 'schemas', 'app'],
  [SERVICES],
  ['focus', 'styles', 'components', 'modals'],
  ['downloads', 'assistant', 'tiles', 'commerce', 'playlists', 'hero', 'rails', 'epg'],
  ['screen'],
  ['diagnostics', 'player', 'details', 'audio', 'feeds', 'verticals', 'account', 'profiles', 'pages'],
  ['navigation', 'menus'],
  ['shell'],
]

const ORDER = LAYERS.flat()
const RELATIVE_IMPORT = /\b(?:from|import|mock)\s*\(?\s*'(\.[^']*)'/g

/** @param {string} path from `src` on */
function layerOf(path) {
  const [folder = '', subfolder] = path.split(sep)
  return folder === 'content' || subfolder === 'service' ? SERVICES : folder
}

/** Returns the imports of a module that its layer forbids.
 * @param {string} path from `src` on
 * @param {string} source */
export function layerViolations(path, source) {
  const from = layerOf(path)
  if (!ORDER.includes(from)) return [`"${from}" belongs to no layer`]
  return [...source.matchAll(RELATIVE_IMPORT)].flatMap(([, name = '']) => {
    const to = layerOf(join(dirname(path), name))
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
