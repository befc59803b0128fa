// Builds for the oldest engine that we serve: Chromium 85, in televisions of 2022.
import { fileURLToPath } from 'node:url'
import { build } from 'vite'

const TARGET = ['chrome85', 'firefox115', 'safari15']
const POLYFILLS = fileURLToPath(new URL('polyfills.js', import.meta.url))
/** The newest of the polyfills: an engine that has it has all the others. */
const NEWEST = 'Promise.withResolvers'

async function bundlePolyfills() {
  const built = await build({
    configFile: false,
    logLevel: 'warn',
    publicDir: false,
    build: { write: false, target: TARGET, lib: { entry: POLYFILLS, formats: ['iife'], name: 'polyfills' } },
  })
  const [first] = [built].flat()
  if (!first || !('output' in first)) throw new Error('The polyfills could not be built')
  return first.output[0].code
}

/** @returns {import('vite').Plugin} */
export function oldEngine() {
  let file = ''
  return {
    name: 'old-engine',
    apply: 'build',
    config: () => ({ build: { target: TARGET, cssTarget: TARGET } }),
    async renderStart() {
      file = this.getFileName(this.emitFile({ type: 'asset', name: 'polyfills.js', source: await bundlePolyfills() }))
    },
    transformIndexHtml(_, { path }) {
      const address = '../'.repeat(path.split('/').length - 2) + file
      // Written into the page, it has run before the first module does.
      const children = `${NEWEST} || document.write('<script src="${address}"><\\/script>')`
      return [{ tag: 'script', children, injectTo: 'head' }]
    },
  }
}
