// Runs all checks and tests, and prints a summary in the last line. With paths as arguments, only the tests in these
// run: `npm test -- e2e/start src/base/host`.
import { spawn } from 'node:child_process'
import { mkdtempSync, readFileSync, rmSync } from 'node:fs'
import { tmpdir } from 'node:os'
import { join, relative } from 'node:path'
import { stripVTControlCharacters } from 'node:util'
import { requireChromium } from './chromium.mjs'
import { installPackages, ROOT } from './prepare.mjs'

/** @typedef {{ passed: number, failed: number, skipped: number }} Figures */

const reports = mkdtempSync(join(tmpdir(), 'velqora-test-'))

/** Runs a command silently. If it fails, the promise rejects with the command's output.
 * @param {string} command
 * @param {{ settings?: NodeJS.ProcessEnv, showsProgress?: boolean }} [options] `showsProgress`: prints stderr at once.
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
    let output = ''
    for (const stream of [child.stdout, child.stderr]) stream?.setEncoding('utf8').on('data', text => (output += text))
    child.on('error', reject)
    child.on('close', code => (code === 0 ? resolve() : reject(new Error(output))))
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
/** @typedef {{ status: string, results: { error?: Failure }[] }} EndToEndTest */
/** @typedef {{ title: string, suites?: Suite[], specs: { title: string, tests: EndToEndTest[] }[] }} Suite */

/** Shortens an error message to a few lines. It is all that remains of a failed test that passed in a retry.
 * @param {string} [message] */
const shortMessage = (message = '') =>
  stripVTControlCharacters(message)
    .split('\n')
    .filter(line => line.trim() && !line.includes('node_modules'))
    .slice(0, 8)
    .map(line => `\n    ${line.trim()}`)
    .join('')

/** The end-to-end tests that only passed in a retry, each with its file.
 * @param {Suite} suite
 * @returns {string[]} */
const flakyIn = ({ title, suites = [], specs }) =>
  [
    ...specs.flatMap(spec =>
      spec.tests
        .filter(({ status }) => status === 'flaky')
        .map(({ results }) => spec.title + shortMessage(results.find(({ error }) => error)?.error?.message)),
    ),
    ...suites.flatMap(flakyIn),
  ].map(name => `${title} › ${name}`)

/** The unit tests that only passed in a retry: they have passed, but also have failure messages.
 * @param {{ name: string, assertionResults: { fullName: string, status: string, failureMessages: string[] }[] }} file
 * @returns {string[]} */
const retriedIn = ({ name, assertionResults }) =>
  assertionResults
    .filter(({ status, failureMessages }) => status === 'passed' && failureMessages.length > 0)
    .map(({ fullName, failureMessages }) => `${relative(ROOT, name)} › ${fullName}${shortMessage(failureMessages[0])}`)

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
function endToEndTests(paths) {
  const file = join(reports, 'end-to-end.json')
  return {
    name: 'End-to-end tests',
    run: async () => {
      await requireChromium()
      await run(`playwright test --reporter=dot,json,tools/endToEndProgress.mjs ${paths.join(' ')}`, {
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
const endToEndPaths = paths.filter(path => /^(\.\/)?e2e\b/.test(path))
const unitPaths = paths.filter(path => !endToEndPaths.includes(path))
const everything = !paths.length

/** @typedef {{ name: string, run: () => Promise<void>, figures?: () => Figures | undefined, flaky?: () => string[] }} Step */
/** @type {Step[]} */
const parallelSteps = []
if (everything) parallelSteps.push(check)
if (everything || unitPaths.length) parallelSteps.push(unitTests(unitPaths))

const total = { passed: 0, failed: 0, skipped: 0 }
/** @param {Step} step */
async function runStep(step) {
  const started = Date.now()
  const problem = await step.run().catch(error => error)
  const figures = step.figures?.() ?? { passed: 0, failed: 0, skipped: 0 }
  total.passed += figures.passed
  total.skipped += figures.skipped
  // A step can fail without a failing test. It then counts as one failure, so that the last line doesn't say "0
  // failed".
  total.failed += figures.failed || (problem ? 1 : 0)
  if (problem) process.exitCode = 1
  console.log(`${step.name}: ${problem ? 'failed' : 'ok'}, ${((Date.now() - started) / 1000).toFixed(1)} s`)
  for (const name of step.flaky?.() ?? []) console.log(`flaky: ${name}`)
  if (problem) console.log(problem.message.trim())
}

await Promise.all(parallelSteps.map(runStep))
// End-to-end tests check single frames, so nothing else may run at the same time.
if (everything || endToEndPaths.length) await runStep(endToEndTests(endToEndPaths))
rmSync(reports, { recursive: true })

console.log(`${total.passed} passed, ${total.failed} failed${total.skipped ? `, ${total.skipped} skipped` : ''}`)
