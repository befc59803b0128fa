// Follows the steps of docs/first-service.md as a reader would.
import { type ChildProcess, execFileSync, spawn } from 'node:child_process'
import { mkdirSync, mkdtempSync, readFileSync, rmSync, symlinkSync, writeFileSync } from 'node:fs'
import { createServer } from 'node:http'
import type { AddressInfo } from 'node:net'
import { tmpdir } from 'node:os'
import { dirname, join } from 'node:path'
import { expect, type Page, test } from '@playwright/test'
import { ROOT, WORKBENCH_DIST } from '../tools/prepare.mjs'
import { collectMistakes } from './steps/operatorMistakes'

/**
 * Splitting at the "## " headings puts the text before the first one at index 0, so the steps of
 * the guide begin at sections[1].
 */
const sections = readFileSync(join(ROOT, 'docs/first-service.md'), 'utf8').split(/^## /m)
// A block of code is a file if a file name stands above it, otherwise a list of commands.
const BLOCKS = /(?:^`([^`\n]+)`:\n\n)?^```\w+\n(.*?)^```/gms

let folder: string
let server: ChildProcess | undefined

// The temporary folder gets links to the built workbench and the demo where the guide expects
// them. Removing it afterwards deletes the links, not what they point to.
test.beforeEach(() => {
  folder = mkdtempSync(join(tmpdir(), 'velqora-'))
  mkdirSync(join(folder, 'velqora'))
  symlinkSync(WORKBENCH_DIST, join(folder, 'velqora/dist'))
  symlinkSync(join(ROOT, 'demo'), join(folder, 'velqora/demo'))
})
test.afterEach(() => {
  server?.kill()
  rmSync(folder, { recursive: true })
})

/**
 * Port 0 lets the system choose a free port. The probe must be closed before the number is
 * returned, or the server of the guide couldn't listen on it.
 */
async function freePort(): Promise<number> {
  const probe = createServer()
  await new Promise<void>(resolve => probe.listen(0, resolve))
  const { port } = probe.address() as AddressInfo
  await new Promise(resolve => probe.close(resolve))
  return port
}

/**
 * Blocks are worked through in the order of the text, so a file exists before a command uses it.
 * The server doesn't end by itself and is therefore spawned, while other commands block until they
 * finish. With -e a failing command ends its block, and execFileSync throws.
 */
function follow(section: string, port: number): void {
  const cwd = join(folder, 'first-service')
  for (const [, name, content = ''] of section.matchAll(BLOCKS)) {
    if (name) {
      mkdirSync(dirname(join(cwd, name)), { recursive: true })
      writeFileSync(join(cwd, name), content)
    } else if (content === 'node server.mjs\n') {
      server = spawn(process.execPath, ['server.mjs'], { cwd, env: { ...process.env, PORT: String(port) } })
    } else if (content.includes('npm run build')) {
      // The application was built before the tests.
      execFileSync('sh', ['-ec', content.replace('npm run build', '')], { cwd: folder })
    } else execFileSync('sh', ['-ec', content], { cwd })
  }
}

async function expectToSee(page: Page, section: string): Promise<void> {
  const [, claim = ''] = /\*\*you see\*\*(.*)/i.exec(section) ?? []
  const texts = [...claim.matchAll(/"(.+?)"/g)].map(([, text = '']) => text)
  // A section that quotes no text after "you see" would otherwise pass without a check.
  expect(texts).not.toEqual([])
  for (const text of texts) await expect(page.getByText(text, { exact: true }).first()).toBeVisible({ timeout: 20_000 })
}

/** Applies the policy that docs/operating.md recommends to the application. */
async function enforceSecurityPolicy(page: Page): Promise<void> {
  const [, policy = ''] =
    /Content-Security-Policy "(.+?)"/.exec(readFileSync(join(ROOT, 'docs/operating.md'), 'utf8')) ?? []
  expect(policy).not.toBe('')
  // The pattern matches an address that ends right after the port and a slash, so the page itself
  // gets the header and its scripts and images don't.
  await page.route(/:\d+\/$/, async route => {
    const response = await route.fetch()
    await route.fulfill({ response, headers: { ...response.headers(), 'Content-Security-Policy': policy } })
  })
}

test('a reader of docs/first-service.md gets from an empty folder to a film that plays', async ({ page }) => {
  const port = await freePort()
  const mistakes = collectMistakes(page)
  const actions = [
    async () => {
      // The server was spawned a moment ago and may not listen yet, so the visit is repeated until
      // it succeeds.
      await expect(() => page.goto(`http://localhost:${port}`)).toPass()
    },
    async () => {
      await enforceSecurityPolicy(page)
      await page.reload()
    },
    async () => {
      await page.getByRole('textbox').nth(0).fill('ann')
      await page.getByRole('textbox').nth(1).fill('secret')
      await page.getByRole('button', { name: 'Confirm' }).click()
    },
    async () => {
      await page.reload()
      // The wait starts before the click, because a quick response could otherwise be missed.
      const poster = page.waitForResponse(/coast\.svg/)
      await page.getByText('TV User').click()
      expect((await poster).ok()).toBe(true)
    },
    async () => {
      await page.getByRole('button', { name: 'The Coast' }).click()
      const video = page.locator('video')
      await expect.poll(() => video.evaluate((video: HTMLVideoElement) => video.currentTime)).toBeGreaterThan(1)
      await page.mouse.move(400, 300)
    },
  ]
  // Action 0 belongs to sections[1] and action 4 to sections[5]. The files and commands of a
  // section come first, since its action relies on them.
  for (const [index, act] of actions.entries()) {
    const section = sections[index + 1] ?? ''
    follow(section, port)
    await act()
    await expectToSee(page, section)
    if (process.env.PICTURES) await page.screenshot({ path: `pictures/first-service-${index + 1}.png` })
  }
  expect(mistakes).toEqual([])

  const [, line] = /^```text\n(.+)\n```/m.exec(sections[6] ?? '') ?? []
  // The sixth section quotes the message for a misspelt element. The list of mistakes was empty
  // until here, so after the reload it must hold exactly that line.
  await page.route('**/app.json', async route => {
    const descriptor = await (await route.fetch()).text()
    await route.fulfill({ body: descriptor.replace('rectangle_rails', 'rectangle_rail') })
  })
  await page.reload()
  await expect.poll(() => mistakes).toEqual([line])
})
