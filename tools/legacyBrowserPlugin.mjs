// Builds for the oldest engine that we serve: Chromium 85, in televisions of 2022.
import { fileURLToPath } from 'node:url'
import { build, parseAst } from 'vite'

const TARGET = ['chrome85', 'firefox115', 'safari15', 'ios15']
/**
 * That engine reads `?.` wrongly in one rare call only. For its sake the bundler would rewrite every `?.`, a fiftieth of
 * all code. So scripts are built for the first engine without the fault, and what 85 can't run is looked for.
 */
const SCRIPT_TARGET = ['chrome91', 'firefox115', 'safari15']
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

/** Calls that lose arguments in Chromium 85, and what it can't read at all.
 * @param {string} code
 * @returns {string[]} */
export function findUnsupportedCode(code) {
  /** @type {string[]} */
  const found = []
  /** @param {any} node
   * @param {boolean} isInFunction */
  const look = (node, isInFunction) => {
    const { type, callee } = node
    const isMisread =
      type === 'CallExpression' &&
      (node.optional || callee.optional) &&
      node.arguments.slice(0, -1).some((/** @type {any} */ given) => given.type === 'SpreadElement')
    const isUnknown =
      (type === 'BinaryExpression' && node.left.type === 'PrivateIdentifier') ||
      (!isInFunction && (type === 'AwaitExpression' || node.await === true))
    if (isMisread || isUnknown) found.push(code.slice(node.start, node.end))
    const isInside = isInFunction || /Function|PropertyDefinition/.test(type)
    for (const child of Object.values(node).flat()) if (child?.type) look(child, isInside)
  }
  look(parseAst(code), false)
  return found
}

/** @returns {import('vite').Plugin} */
export function legacyBrowserPlugin() {
  let file = ''
  let isForViewers = true
  return {
    name: 'old-engine',
    apply: 'build',
    config(_, { mode }) {
      // The workbench's own pages may use what is new, such as `await` outside a function.
      isForViewers = mode !== 'workbench'
      return { build: { target: SCRIPT_TARGET, cssTarget: TARGET } }
    },
    generateBundle(_, bundle) {
      for (const output of Object.values(bundle)) {
        const [fault] = isForViewers && output.type === 'chunk' ? findUnsupportedCode(output.code) : []
        if (fault) throw new Error(`Chromium 85 can't run this part of ${output.fileName}: ${fault}`)
      }
    },
    async renderStart() {
      const emit = (/** @type {string} */ name, /** @type {string} */ source) =>
        this.getFileName(this.emitFile({ type: 'asset', name, source }))
      const polyfills = emit('polyfills.js', await bundlePolyfills())
        .split('/')
        .at(-1)
      // Written into the page, it has run before the first module does. No script stands in the page itself: a strict
      // server forbids that.
      const write = `document.write('<script src="' + new URL('${polyfills}', document.currentScript.src) + '"><\\/script>')`
      file = emit('engine.js', `${NEWEST} || ${write}`)
    },
    transformIndexHtml(_, { path }) {
      const src = `${'../'.repeat(path.split('/').length - 2) || './'}${file}`
      return [{ tag: 'script', attrs: { src }, injectTo: 'head' }]
    },
  }
}
