// Measures the application's speed and prints the figures. Nothing else should run meanwhile.
import { spawnSync } from 'node:child_process'
import { requireChromium } from './chromium.mjs'
import { installPackages, ROOT } from './prepare.mjs'

installPackages()
await requireChromium()
const { status } = spawnSync('npx playwright test -c bench', { cwd: ROOT, stdio: 'inherit', shell: true })
process.exit(status ?? 1)
