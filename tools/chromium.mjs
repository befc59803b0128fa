// Finds the browser for the end-to-end tests: the environment variable CHROMIUM, otherwise an installed browser.
import { exec } from 'node:child_process'
import { accessSync, constants, existsSync, readFileSync } from 'node:fs'
import { homedir } from 'node:os'
import { delimiter, join } from 'node:path'
import { promisify } from 'node:util'

// In order of preference. The headless shell comes first, because it needs less processor time.
const COMMANDS = [
  'chromium-headless-shell',
  'chromium',
  'chromium-browser',
  'google-chrome',
  'google-chrome-stable',
  'chrome',
]

const { env } = process

/** @type {Partial<Record<NodeJS.Platform, string[]>>} */
const DEFAULT_PATHS = {
  linux: ['/usr/bin/chromium', '/usr/bin/google-chrome', '/opt/google/chrome/chrome', '/snap/bin/chromium'],
  darwin: ['/Applications', join(homedir(), 'Applications')].flatMap(folder => [
    join(folder, 'Google Chrome.app/Contents/MacOS/Google Chrome'),
    join(folder, 'Chromium.app/Contents/MacOS/Chromium'),
  ]),
  win32: [env.PROGRAMFILES, env['PROGRAMFILES(X86)'], env.LOCALAPPDATA].flatMap(folder =>
    folder
      ? [join(folder, 'Google/Chrome/Application/chrome.exe'), join(folder, 'Chromium/Application/chrome.exe')]
      : [],
  ),
}

/** @param {string} path */
function isExecutable(path) {
  try {
    accessSync(path, constants.X_OK)
    return true
  } catch {
    return false
  }
}

export function findChromium() {
  if (env.CHROMIUM) return env.CHROMIUM
  const suffix = process.platform === 'win32' ? '.exe' : ''
  const onPath = (env.PATH ?? '').split(delimiter).flatMap(folder => COMMANDS.map(name => join(folder, name + suffix)))
  return [...onPath, ...(DEFAULT_PATHS[process.platform] ?? [])].find(isExecutable)
}

const canInstall = () =>
  process.getuid?.() === 0 &&
  existsSync('/etc/os-release') &&
  /^ID="?debian"?$/m.test(readFileSync('/etc/os-release', 'utf8'))

// Installs Chromium on Debian if the process runs as root. On other machines, an error says what is missing.
export async function requireChromium() {
  if (findChromium()) return
  if (!canInstall()) {
    throw new Error(
      'The end-to-end tests need Chromium or Chrome: install it, or set CHROMIUM to the path of its executable.',
    )
  }
  const install = 'apt-get install -yq --no-install-recommends'
  // Older Debian releases lack the package of the headless shell.
  await promisify(exec)(`apt-get update -q && (${install} chromium-headless-shell || ${install} chromium)`, {
    env: { ...env, DEBIAN_FRONTEND: 'noninteractive' },
    maxBuffer: Number.POSITIVE_INFINITY,
  })
}
