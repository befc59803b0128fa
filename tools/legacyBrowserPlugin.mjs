// Makes the build work in the oldest supported browser engine: Chromium 85, in Tizen televisions of 2022.
import { readFileSync } from 'node:fs'
import { fileURLToPath } from 'node:url'
import { build, parseAst } from 'vite'

const TARGET = ['chrome85', 'firefox115', 'safari15', 'ios15']
/**
 * As the target, Chromium 85 would make the bundler rewrite every `?.`, although it misreads `?.` only in one rare kind
 * of call. So the target is the first version without that bug, and `findUnsupportedCode` reports what 85 can't run.
 */
const SCRIPT_TARGET = ['chrome91', 'firefox115', 'safari15']
const POLYFILLS = fileURLToPath(new URL('polyfills.js', import.meta.url))
/** The newest feature among the polyfills: an engine that has it needs none of them. */
const NEWEST_FEATURE = 'Promise.withResolvers'
const RETRY = fileURLToPath(new URL('retryFirstFiles.js', import.meta.url))

async function bundlePolyfills() {
  const built = await build({
    configFile: false,
    logLevel: 'warn',
    publicDir: false,
    build: {
      write: false,
      license: true,
      target: TARGET,
      lib: { entry: POLYFILLS, formats: ['iife'], name: 'polyfills' },
    },
  })
  const [bundle] = [built].flat()
  if (!bundle || !('output' in bundle)) throw new Error('The polyfills could not be built')
  const [{ code }, licences] = bundle.output
  return `/*\n${licences?.type === 'asset' ? licences.source : ''}*/\n${code}`
}

/** Finds calls that lose arguments in Chromium 85, and syntax that it can't parse.
 * @param {string} code
 * @returns {string[]} */
export function findUnsupportedCode(code) {
  /** @type {string[]} */
  const found = []
  /** @param {any} node
   * @param {boolean} isInFunction */
  const visit = (node, isInFunction) => {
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
    for (const child of Object.values(node).flat()) if (child?.type) visit(child, isInside)
  }
  visit(parseAst(code), false)
  return found
}

/** @returns {import('vite').Plugin} */
export function legacyBrowserPlugin() {
  let file = ''
  let isForViewers = true
  return {
    name: 'legacy-browser',
    apply: 'build',
    config(_, { mode }) {
      // Pages of the workbench may use newer syntax, such as `await` outside a function.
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
      // `document.write` runs the polyfills before the first module. The script is in a file of its own, because strict
      // servers forbid inline scripts.
      const write = `document.write('<script src="' + new URL('${polyfills}', document.currentScript.src) + '"><\\/script>')`
      file = emit('engine.js', `${readFileSync(RETRY, 'utf8')}\n${NEWEST_FEATURE} || ${write}`)
    },
    transformIndexHtml(page, { path }) {
      const src = `${'../'.repeat(path.split('/').length - 2) || './'}${file}`
      // The script has to run before the files fail that it requests again.
      return page.replace('<script type="module"', `<script src="${src}"></script>\n    $&`)
    },
  }
}
