// The browser that the journeys run in: the setting CHROMIUM, else the one that this machine has.
import { exec } from 'node:child_process'
import { accessSync, constants, existsSync, readFileSync } from 'node:fs'
import { homedir } from 'node:os'
import { delimiter, join } from 'node:path'
import { promisify } from 'node:util'

// The first one draws no windows of its own: a journey takes a third less of the machine.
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
const USUAL_PLACES = {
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
function isProgram(path) {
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
  return [...onPath, ...(USUAL_PLACES[process.platform] ?? [])].find(isProgram)
}

const mayInstall = () =>
  process.getuid?.() === 0 &&
  existsSync('/etc/os-release') &&
  /^ID="?debian"?$/m.test(readFileSync('/etc/os-release', 'utf8'))

// A fresh Debian machine gets its own Chromium where we may install; everybody else is told what is missing.
export async function requireChromium() {
  if (findChromium()) return
  if (!mayInstall()) {
    throw new Error('The journeys need Chromium or Chrome: install one, or set CHROMIUM to the path of its program.')
  }
  const install = 'apt-get install -yq --no-install-recommends'
  // Older releases have no shell.
  await promisify(exec)(`apt-get update -q && (${install} chromium-headless-shell || ${install} chromium)`, {
    env: { ...env, DEBIAN_FRONTEND: 'noninteractive' },
    maxBuffer: Number.POSITIVE_INFINITY,
  })
}
