// Which modules share a script. A television pays for every file, so all that lies on the way to Home comes in a few
// large ones, a stage each. The rest stays as the bundler splits it, and is fetched on first use.
import { fileURLToPath } from 'node:url'

const MAIN = fileURLToPath(new URL('../src/shell/main.tsx', import.meta.url)).replaceAll('\\', '/')

/**
 * The stages after the first script, each by the modules that `import()` names. Whatever those import belongs to the
 * stage too, unless an earlier one has it.
 */
const STAGES = {
  entrance: /\/src\/(account\/(signIn\/Login\.|start\/)|profiles\/picker\/)/,
  // With what a Home may ask for before its first key: titles by taste, advertisements and messages.
  home: /\/src\/(navigation\/screensMap|hero\/.*\/Hero(Single|Slider)|profiles\/service\/taste\/recommended|commerce\/service\/(displayAds|messages))\./,
  // Not on the way to Home: the two forms that may stand before it.
  typing: /\/src\/(account\/signIn\/LoginForm|modals\/parental\/CodeForm)\./,
}

/** @typedef {{ importedIds: readonly string[], dynamicallyImportedIds: readonly string[] }} Imports */
/** @typedef {(id: string) => Imports | null} ImportsOf */

/** @param {readonly string[]} roots
 * @param {(id: string) => readonly string[]} next */
function reachedFrom(roots, next) {
  const reached = new Set(roots)
  for (const id of reached) for (const other of next(id)) reached.add(other)
  return reached
}

/** The stage of each module that has one. What `import()` names keeps a small script of its own.
 * @param {string} main
 * @param {ImportsOf} importsOf */
export function assignStages(main, importsOf) {
  const needs = (/** @type {string} */ id) => importsOf(id)?.importedIds ?? []
  const loads = (/** @type {string} */ id) => importsOf(id)?.dynamicallyImportedIds ?? []
  const loaded = [...reachedFrom([main], id => [...needs(id), ...loads(id)])].flatMap(loads)
  /** @type {Map<string, string>} */
  const stages = new Map()
  /** @param {string} stage
   * @param {string[]} roots */
  const add = (stage, roots) => {
    for (const id of reachedFrom(roots.flatMap(needs), needs)) if (!stages.has(id)) stages.set(id, stage)
  }
  add('start', [main])
  for (const [stage, pattern] of Object.entries(STAGES)) {
    add(
      stage,
      loaded.filter(id => pattern.test(id)),
    )
  }
  return stages
}

/** @returns {import('vite').Plugin} */
export function codeSplittingPlugin() {
  /** @type {Map<string, string>} */
  let stages = new Map()
  const groups = ['start', ...Object.keys(STAGES)].map(name => ({
    name,
    test: (/** @type {string} */ id) => stages.get(id) === name,
  }))
  return {
    name: 'script-groups',
    apply: 'build',
    config: () => ({ build: { rolldownOptions: { output: { codeSplitting: { groups } } } } }),
    buildEnd() {
      stages = assignStages(MAIN, id => this.getModuleInfo(id))
    },
  }
}
