// Prepares what the commands need: the packages and the built application.
import { spawnSync } from 'node:child_process'
import { accessSync, constants, existsSync, readdirSync, readFileSync, statSync, utimesSync } from 'node:fs'
import { join } from 'node:path'
import { fileURLToPath } from 'node:url'

export const ROOT = fileURLToPath(new URL('..', import.meta.url))
export const DIST = join(ROOT, 'dist')
/**
 * The build for tests, which also has the pages of the workbench. Tests that are started side by side each need a
 * folder of their own.
 */
export const WORKBENCH_DIST = process.env.WORKBENCH_DIST || join(ROOT, 'dist-workbench')

const BUILD_SOURCES = [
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
  // Optional packages may be for other operating systems.
  return Object.entries(packagesIn('package-lock.json')).every(
    ([path, { optional, version }]) => !path || optional || installed[path]?.version === version,
  )
}

/** Checks what `engines` in package.json says: npm only warns, and the packages would fail with misleading errors.
 * @param {string} version */
function isNodeTooOld(version) {
  const [major = 0, minor = 0] = version.split('.').map(Number)
  return major === 20 ? minor < 19 : major === 22 ? minor < 12 : major < 22
}

/** @param {string} reason */
function exitWithError(reason) {
  console.error(reason)
  process.exit(1)
}

function checkMachine() {
  const { node } = process.versions
  if (isNodeTooOld(node)) exitWithError(`This is Node.js ${node}. Velqora needs 20.19, or 22.12 and later.`)
  try {
    accessSync(ROOT, constants.W_OK)
  } catch {
    exitWithError(`Velqora is installed and built in its own folder, but ${ROOT} can't be written.`)
  }
}

export function installPackages() {
  checkMachine()
  if (packagesAreInstalled()) return
  console.log('Installing packages')
  const npm = spawnSync('npm ci --no-audit --no-fund --loglevel=error', { cwd: ROOT, stdio: 'inherit', shell: true })
  if (npm.status !== 0) process.exit(1)
}

/** When a file, or anything in a folder, was last changed. The folder's own time includes removed files.
 * @param {string} path
 * @returns {number} */
function lastChange(path) {
  const stat = statSync(path, { throwIfNoEntry: false })
  if (!stat?.isDirectory()) return stat?.mtimeMs ?? 0
  return Math.max(stat.mtimeMs, ...readdirSync(path).map(name => lastChange(join(path, name))))
}

// Only builds if something changed since the last build. Files that are saved during a build count as changed.
export async function buildApplication({ workbench = false } = {}) {
  const outDir = workbench ? WORKBENCH_DIST : DIST
  const page = join(outDir, 'index.html')
  const started = new Date()
  if (Math.max(...BUILD_SOURCES.map(path => lastChange(join(ROOT, path)))) < lastChange(page)) return
  const { build } = await import('vite')
  const mode = workbench ? 'workbench' : 'production'
  await build({ root: ROOT, logLevel: 'warn', mode, build: { outDir, emptyOutDir: true } })
  utimesSync(page, started, started)
}
