// Creates the service worker with its list of scripts and style sheets. It also writes the build's version into the
// page and into version.json, where a running application finds out about a newer build.
import { createHash } from 'node:crypto'
import { readFileSync } from 'node:fs'
import { fileURLToPath } from 'node:url'

const WORKER = fileURLToPath(new URL('serviceWorker.js', import.meta.url))

/** Returns the scripts and style sheets that the page may load.
 * @param {import('vite').Rollup.OutputBundle} bundle
 * @param {string} source of the page, which names its first scripts */
function filesOf(bundle, source) {
  const files = new Set(Object.keys(bundle).filter(name => source.includes(name)))
  const workers = Object.values(bundle).filter(file => file.type === 'asset' && file.fileName.endsWith('.js'))
  for (const name of files) {
    const file = bundle[name]
    if (file?.type !== 'chunk') continue
    for (const needed of [...file.imports, ...file.dynamicImports, ...(file.viteMetadata?.importedCss ?? [])])
      files.add(needed)
    // Workers aren't imported, but the code that starts a worker contains its name.
    for (const { fileName } of workers)
      if (file.code.includes(fileName.split('/').at(-1) ?? fileName)) files.add(fileName)
  }
  // Old engines load the polyfills before anything else.
  for (const name of Object.keys(bundle)) if (/\/polyfills-.*\.js$/.test(name)) files.add(name)
  return [...files].sort()
}

/** @returns {import('vite').Plugin} */
export const serviceWorkerPlugin = () => ({
  name: 'service-worker',
  apply: 'build',
  generateBundle: {
    order: 'post',
    handler(_, bundle) {
      const page = bundle['index.html']
      const source = page?.type === 'asset' ? String(page.source) : ''
      const files = filesOf(bundle, source)
      const version = createHash('sha256').update(files.join()).update(source).digest('hex').slice(0, 12)
      if (page?.type === 'asset') page.source = source.replace('</title>', `$&<meta name="build" content="${version}">`)
      this.emitFile({ type: 'asset', fileName: 'version.json', source: JSON.stringify({ version }) })
      const worker = readFileSync(WORKER, 'utf8')
        .replace('__FILES__', JSON.stringify(files))
        .replace('__VERSION__', JSON.stringify(version))
      this.emitFile({ type: 'asset', fileName: 'sw.js', source: worker })
    },
  },
})
