// Decides which modules share a script. Every file costs a television time, so everything that is needed up to Home is
// combined into a few large scripts, one per stage.
import { fileURLToPath } from 'node:url'

const MAIN = fileURLToPath(new URL('../src/shell/main.tsx', import.meta.url)).replaceAll('\\', '/')

/**
 * The stages after the first script, each with a pattern for modules that are loaded by `import()`. Everything that
 * these import belongs to the stage too, unless an earlier stage has it.
 */
const STAGES = {
  entrance: /\/src\/pages\/(account\/(signIn\/Login\.|start\/)|profiles\/picker\/)/,
  // Includes what Home may load before the first key press: recommendations, ads and messages.
  home: /\/src\/(shell\/navigation\/screensMap|elements\/hero\/.*\/Hero(Single|Slider)|services\/(profiles\/taste\/recommended|commerce\/(displayAds|messages)))\./,
  // The two forms that only some viewers see before Home.
  typing: /\/src\/(pages\/account\/signIn\/LoginForm|kit\/modals\/parental\/CodeForm)\./,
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

/** Returns the stages of modules. Modules that are loaded by `import()` themselves keep a small script of their own.
 * @param {string} main
 * @param {ImportsOf} importsOf */
export function assignStages(main, importsOf) {
  const staticImports = (/** @type {string} */ id) => importsOf(id)?.importedIds ?? []
  const dynamicImports = (/** @type {string} */ id) => importsOf(id)?.dynamicallyImportedIds ?? []
  const dynamicEntries = [...reachedFrom([main], id => [...staticImports(id), ...dynamicImports(id)])].flatMap(
    dynamicImports,
  )
  /** @type {Map<string, string>} */
  const stages = new Map()
  /** @param {string} stage
   * @param {string[]} roots */
  const add = (stage, roots) => {
    for (const id of reachedFrom(roots.flatMap(staticImports), staticImports))
      if (!stages.has(id)) stages.set(id, stage)
  }
  add('start', [main])
  for (const [stage, pattern] of Object.entries(STAGES)) {
    add(
      stage,
      dynamicEntries.filter(id => pattern.test(id)),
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
    name: 'code-splitting',
    apply: 'build',
    config: () => ({ build: { rolldownOptions: { output: { codeSplitting: { groups } } } } }),
    buildEnd() {
      stages = assignStages(MAIN, id => this.getModuleInfo(id))
    },
  }
}
