// Decides which modules share a script. A television needs extra time for each file, so modules that are needed at the
// same stage of the start are combined.
import { fileURLToPath } from 'node:url'

const MAIN = fileURLToPath(new URL('../src/shell/main.tsx', import.meta.url)).replaceAll('\\', '/')

/**
 * The stages after the first script, each with a pattern for modules that are loaded by `import()`. Everything that
 * these import belongs to the stage too, unless an earlier stage has it.
 */
const STAGES = {
  entrance:
    /\/src\/(pages\/(account\/(signIn\/Login\.|start\/)|profiles\/picker\/)|services\/diagnostics\/performance\/chooseTier\.)/,
  // Includes what Home may load before the first key press, such as recommendations and ads.
  home: /\/src\/(shell\/navigation\/screensMap|elements\/hero\/.*\/Hero(Single|Slider)|services\/(profiles\/taste\/recommended|commerce\/(displayAds|messages)|diagnostics\/performance\/watch\/distress))\./,
  // The two forms that only some viewers see before Home.
  typing: /\/src\/(pages\/account\/signIn\/LoginForm|kit\/modals\/parental\/CodeForm)\./,
  // What Home loads soon after it has appeared, such as special rails and updates.
  extras:
    /\/src\/(elements\/(rails\/special\/(lazyTiles|NavigationRails|gridList\/GridListRail)|epg\/filter\/EpgFilterRail)|services\/diagnostics\/crashes\/startClient|shell\/navigation\/updates\/UpdateOffer|kit\/modals\/EasUpdateModal|base\/host\/offline\/serviceWorker)\./,
}

/** Modules that `src/shell/warmUp.ts` preloads while Home is idle. */
const PRELOADED =
  /\/src\/(pages\/(details\/miracle\/DetailsMiracle|player\/PlayerSelector|audio\/(screen\/AudioPlayerScreen|landscape\/AudioStandard|mini\/MiniPlayer))|shell\/menus\/nowPlaying\/miniPlayerButtons|elements\/(epg\/guides\/TVGuide_Horizontal|rails\/multirail\/MultirailLayout)|services\/(audio\/audioService|player\/media\/prewarmedCore))\./

/**
 * Groups the modules that are loaded by `import()`. The first pattern that matches counts. Preloaded modules share a
 * script if the same groups need them.
 */
const KINDS = {
  audio: /\/src\/(pages\/(audio|feeds)|services\/audio|shell\/menus\/nowPlaying)\//,
  // Some operators and viewers need this before Home, so its modules aren't combined with preloaded ones.
  start:
    /\/src\/(shell\/menus\/|pages\/(account\/(?!sharing)|profiles\/)|services\/diagnostics\/|elements\/commerce\/|kit\/)/,
  details: /\/src\/(pages\/(account\/sharing|details\/(miracle|standard|people))|elements\/downloads)\//,
  player:
    /\/src\/(pages\/(details|player|verticals)|services\/(downloads|player)|elements\/(epg\/(inPlayer|phone)|tiles\/previews))\/|TVGuide_Compact\./,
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

/** Returns the name of each module's script. Modules that aren't in the map are left to the bundler.
 * @param {string} main
 * @param {ImportsOf} importsOf */
function assignScripts(main, importsOf) {
  const staticImports = (/** @type {string} */ id) => importsOf(id)?.importedIds ?? []
  const dynamicImports = (/** @type {string} */ id) => importsOf(id)?.dynamicallyImportedIds ?? []
  const modules = reachedFrom([main], id => [...staticImports(id), ...dynamicImports(id)])
  const dynamicEntries = [...new Set([...modules].flatMap(dynamicImports))]
  const neededBy = (/** @type {RegExp} */ pattern) =>
    reachedFrom(
      dynamicEntries.filter(id => pattern.test(id)),
      staticImports,
    )

  /** @type {Map<string, string>} */
  const scripts = new Map()
  for (const id of reachedFrom(staticImports(main), staticImports)) scripts.set(id, 'start')
  for (const [stage, pattern] of Object.entries(STAGES))
    for (const id of neededBy(pattern)) if (!scripts.has(id)) scripts.set(id, stage)

  /** @type {Map<string, Set<string>>} */
  const kinds = new Map()
  for (const entry of dynamicEntries) {
    const [kind] = Object.entries(KINDS).find(([, pattern]) => pattern.test(entry)) ?? ['other']
    for (const id of reachedFrom([entry], staticImports)) kinds.set(id, (kinds.get(id) ?? new Set()).add(kind))
  }
  for (const id of neededBy(PRELOADED)) {
    const users = kinds.get(id) ?? new Set()
    if (!scripts.has(id) && !users.has('start')) scripts.set(id, [...users].sort().join('-'))
  }
  return scripts
}

/** @returns {import('vite').Plugin} */
export function codeSplittingPlugin() {
  /** @type {Map<string, string>} */
  let scripts = new Map()
  const group = {
    name: (/** @type {string} */ id) => scripts.get(id),
    debugName: 'scripts',
    // The modules that these import are already assigned.
    includeDependenciesRecursively: false,
  }
  return {
    name: 'code-splitting',
    apply: 'build',
    config: () => ({
      build: {
        rolldownOptions: {
          output: { codeSplitting: { groups: [group] } },
          // Modules of a stage may import statically what the first script loads together with that stage.
          checks: { ineffectiveDynamicImport: false },
        },
      },
    }),
    buildEnd() {
      scripts = assignScripts(MAIN, id => this.getModuleInfo(id))
    },
  }
}
