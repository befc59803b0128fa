// Runs every check and closes with one line of figures. Paths as arguments run only their tests:
// `npm test -- e2e/start src/host`.
import { spawn } from 'node:child_process'
import { mkdtempSync, readFileSync, rmSync } from 'node:fs'
import { tmpdir } from 'node:os'
import { join, relative } from 'node:path'
import { stripVTControlCharacters } from 'node:util'
import { requireChromium } from './chromium.mjs'
import { installPackages, ROOT } from './prepare.mjs'

/** @typedef {{ passed: number, failed: number, skipped: number }} Figures */

const reports = mkdtempSync(join(tmpdir(), 'velqora-test-'))

/** Says nothing when the command succeeds, and fails with all that it said when it doesn't.
 * @param {string} command
 * @param {{ settings?: NodeJS.ProcessEnv, showsProgress?: boolean }} [options] `showsProgress`: on stderr, as it goes.
 * @returns {Promise<void>} */
const run = (command, { settings, showsProgress } = {}) =>
  new Promise((resolve, reject) => {
    const env = { ...process.env, [process.stdout.isTTY ? 'FORCE_COLOR' : 'NO_COLOR']: '1', ...settings }
    const child = spawn(command, {
      cwd: ROOT,
      env,
      shell: true,
      stdio: ['ignore', 'pipe', showsProgress ? 'inherit' : 'pipe'],
    })
    let said = ''
    for (const stream of [child.stdout, child.stderr]) stream?.setEncoding('utf8').on('data', text => (said += text))
    child.on('error', reject)
    child.on('close', code => (code === 0 ? resolve() : reject(new Error(said))))
  })

/** @param {string} file */
function readReport(file) {
  try {
    return JSON.parse(readFileSync(file, 'utf8'))
  } catch {
    return undefined
  }
}

/** @typedef {{ message?: string }} Failure */
/** @typedef {{ status: string, results: { error?: Failure }[] }} Journey */
/** @typedef {{ title: string, suites?: Suite[], specs: { title: string, tests: Journey[] }[] }} Suite */

/** What the first try said, in a few lines: nothing else is left of it.
 * @param {string} [message] */
const reasonOf = (message = '') =>
  stripVTControlCharacters(message)
    .split('\n')
    .filter(line => line.trim() && !line.includes('node_modules'))
    .slice(0, 8)
    .map(line => `\n    ${line.trim()}`)
    .join('')

/** The journeys that passed only at a later try, each behind its file.
 * @param {Suite} suite
 * @returns {string[]} */
const flakyIn = ({ title, suites = [], specs }) =>
  [
    ...specs.flatMap(spec =>
      spec.tests
        .filter(({ status }) => status === 'flaky')
        .map(({ results }) => spec.title + reasonOf(results.find(({ error }) => error)?.error?.message)),
    ),
    ...suites.flatMap(flakyIn),
  ].map(name => `${title} › ${name}`)

/** The unit tests that passed only at a later try: their failures are kept.
 * @param {{ name: string, assertionResults: { fullName: string, status: string, failureMessages: string[] }[] }} file
 * @returns {string[]} */
const retriedIn = ({ name, assertionResults }) =>
  assertionResults
    .filter(({ status, failureMessages }) => status === 'passed' && failureMessages.length > 0)
    .map(({ fullName, failureMessages }) => `${relative(ROOT, name)} › ${fullName}${reasonOf(failureMessages[0])}`)

const check = { name: 'Types and style', run: () => run('npm run --silent check') }

/** @param {string[]} paths */
function unitTests(paths) {
  const file = join(reports, 'units.json')
  return {
    name: 'Unit tests',
    run: () => run(`vitest run --reporter=minimal --reporter=json --outputFile.json="${file}" ${paths.join(' ')}`),
    figures: () => {
      const report = readReport(file)
      return (
        report && {
          passed: report.numPassedTests,
          failed: report.numFailedTests,
          skipped: report.numPendingTests + report.numTodoTests,
        }
      )
    },
    flaky: () => readReport(file)?.testResults.flatMap(retriedIn) ?? [],
  }
}

/** @param {string[]} paths */
function journeys(paths) {
  const file = join(reports, 'journeys.json')
  return {
    name: 'Journeys',
    run: async () => {
      await requireChromium()
      await run(`playwright test --reporter=dot,json,tools/journeyProgress.mjs ${paths.join(' ')}`, {
        settings: { PLAYWRIGHT_JSON_OUTPUT_FILE: file },
        showsProgress: true,
      })
    },
    figures: () => {
      const stats = readReport(file)?.stats
      return stats && { passed: stats.expected + stats.flaky, failed: stats.unexpected, skipped: stats.skipped }
    },
    flaky: () => readReport(file)?.suites.flatMap(flakyIn) ?? [],
  }
}

installPackages()

const paths = process.argv.slice(2)
const journeyPaths = paths.filter(path => /^(\.\/)?e2e\b/.test(path))
const unitPaths = paths.filter(path => !journeyPaths.includes(path))
const everything = !paths.length

/** @typedef {{ name: string, run: () => Promise<void>, figures?: () => Figures | undefined, flaky?: () => string[] }} Step */
/** @type {Step[]} */
const quick = []
if (everything) quick.push(check)
if (everything || unitPaths.length) quick.push(unitTests(unitPaths))

const total = { passed: 0, failed: 0, skipped: 0 }
/** @param {Step} step */
async function take(step) {
  const started = Date.now()
  const problem = await step.run().catch(error => error)
  const figures = step.figures?.() ?? { passed: 0, failed: 0, skipped: 0 }
  total.passed += figures.passed
  total.skipped += figures.skipped
  // A step that broke without a failing test is a failure too: the last line must never read "0 failed" then.
  total.failed += figures.failed || (problem ? 1 : 0)
  if (problem) process.exitCode = 1
  console.log(`${step.name}: ${problem ? 'failed' : 'ok'}, ${((Date.now() - started) / 1000).toFixed(1)} s`)
  for (const name of step.flaky?.() ?? []) console.log(`flaky: ${name}`)
  if (problem) console.log(problem.message.trim())
}

await Promise.all(quick.map(take))
// Journeys follow held keys frame by frame, so they have the machine to themselves.
if (everything || journeyPaths.length) await take(journeys(journeyPaths))
rmSync(reports, { recursive: true })

console.log(`${total.passed} passed, ${total.failed} failed${total.skipped ? `, ${total.skipped} skipped` : ''}`)
