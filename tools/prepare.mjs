// What a command needs before it can work: the packages and the built application.
import { spawnSync } from 'node:child_process'
import { accessSync, constants, existsSync, readdirSync, readFileSync, statSync, utimesSync } from 'node:fs'
import { join } from 'node:path'
import { fileURLToPath } from 'node:url'

export const ROOT = fileURLToPath(new URL('..', import.meta.url))
export const DIST = join(ROOT, 'dist')
/** The same application with the pages of the workbench, for tests. Runs side by side name a folder each. */
export const WORKBENCH_DIST = process.env.WORKBENCH_DIST || join(ROOT, 'dist-workbench')

const BUILT_FROM = [
  'src',
  'workbench',
  'bench',
  'public',
  'index.html',
  'vite.config.ts',
  'tools',
  'package.json',
  'package-lock.json',
]

/** @param {string} name */
const packagesIn = name => JSON.parse(readFileSync(join(ROOT, name), 'utf8')).packages

function packagesAreInstalled() {
  if (!existsSync(join(ROOT, 'node_modules/.package-lock.json'))) return false
  const installed = packagesIn('node_modules/.package-lock.json')
  // Optional packages belong to other systems than this one.
  return Object.entries(packagesIn('package-lock.json')).every(
    ([path, { optional, version }]) => !path || optional || installed[path]?.version === version,
  )
}

/** As `engines` in package.json says: npm only warns of that, and the packages then fail with errors of their own.
 * @param {string} version */
function isNodeTooOld(version) {
  const [major = 0, minor = 0] = version.split('.').map(Number)
  return major === 20 ? minor < 19 : major === 22 ? minor < 12 : major < 22
}

/** @param {string} reason */
function giveUp(reason) {
  console.error(reason)
  process.exit(1)
}

function checkMachine() {
  const { node } = process.versions
  if (isNodeTooOld(node)) giveUp(`This is Node.js ${node}. Velqora needs 20.19, or 22.12 and later.`)
  try {
    accessSync(ROOT, constants.W_OK)
  } catch {
    giveUp(`Velqora is installed and built in its own folder, but ${ROOT} can't be written.`)
  }
}

export function installPackages() {
  checkMachine()
  if (packagesAreInstalled()) return
  console.log('Installing packages')
  const npm = spawnSync('npm ci --no-audit --no-fund --loglevel=error', { cwd: ROOT, stdio: 'inherit', shell: true })
  if (npm.status !== 0) process.exit(1)
}

/** The newest change of a file, or of anything in a folder; a folder's own time tells of removed files.
 * @param {string} path
 * @returns {number} */
function lastChange(path) {
  const stat = statSync(path, { throwIfNoEntry: false })
  if (!stat?.isDirectory()) return stat?.mtimeMs ?? 0
  return Math.max(stat.mtimeMs, ...readdirSync(path).map(name => lastChange(join(path, name))))
}

// Builds only what changed since the last build. What is saved while it builds counts as changed.
export async function buildApplication({ workbench = false } = {}) {
  const outDir = workbench ? WORKBENCH_DIST : DIST
  const page = join(outDir, 'index.html')
  const started = new Date()
  if (Math.max(...BUILT_FROM.map(path => lastChange(join(ROOT, path)))) < lastChange(page)) return
  const { build } = await import('vite')
  const mode = workbench ? 'workbench' : 'production'
  await build({ root: ROOT, logLevel: 'warn', mode, build: { outDir, emptyOutDir: true } })
  utimesSync(page, started, started)
}
