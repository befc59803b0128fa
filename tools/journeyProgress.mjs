// Tells how far the journeys are while they run, and names each that fails at once: on a terminal as one line that moves,
// elsewhere every few minutes. It writes to stderr, as stdout is read by who started them.
import { relative } from 'node:path'
import { ROOT } from './prepare.mjs'

const REPEAT_MS = 3 * 60_000
const isTerminal = Boolean(process.stderr.isTTY)

export default class JourneyProgress {
  total = 0
  done = 0
  failed = 0
  /** @type {NodeJS.Timeout | undefined} */
  timer

  /** @param {import('@playwright/test/reporter').FullConfig} _config @param {import('@playwright/test/reporter').Suite} suite */
  onBegin(_config, suite) {
    this.total = suite.allTests().length
    if (isTerminal) this.tell()
    else this.timer = setInterval(() => this.tell(), REPEAT_MS)
  }

  /** @param {import('@playwright/test/reporter').TestCase} test @param {import('@playwright/test/reporter').TestResult} result */
  onTestEnd(test, result) {
    const isWrong = result.status !== test.expectedStatus && result.status !== 'skipped'
    const isTriedAgain = isWrong && result.retry < test.retries
    if (!isTriedAgain) this.done += 1
    if (isWrong) {
      if (!isTriedAgain) this.failed += 1
      const name = `${relative(ROOT, test.location.file)}:${test.location.line} › ${test.title}`
      this.write(`${isTriedAgain ? 'tried again' : 'failed'}: ${name}\n`)
    }
    if (isTerminal) this.tell()
  }

  onEnd() {
    clearInterval(this.timer)
    if (isTerminal) this.write('')
  }

  tell() {
    const line = `Journeys: ${this.done} of ${this.total}${this.failed ? `, ${this.failed} failed` : ''}`
    this.write(isTerminal ? line : `${line}\n`)
  }

  /** @param {string} text */
  write(text) {
    process.stderr.write(isTerminal ? `\r\x1b[2K${text}` : text)
  }
}
