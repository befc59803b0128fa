// A reporter for Playwright that prints the progress of the end-to-end tests, and each failure at once. It writes to
// stderr, because tools/test.mjs doesn't show stdout.
import { relative } from 'node:path'
import { ROOT } from './prepare.mjs'

const LOG_INTERVAL_MS = 3 * 60_000
const isTerminal = Boolean(process.stderr.isTTY)

export default class EndToEndProgress {
  total = 0
  done = 0
  failed = 0
  /** @type {NodeJS.Timeout | undefined} */
  timer

  /** @param {import('@playwright/test/reporter').FullConfig} _config @param {import('@playwright/test/reporter').Suite} suite */
  onBegin(_config, suite) {
    this.total = suite.allTests().length
    if (isTerminal) this.printProgress()
    else this.timer = setInterval(() => this.printProgress(), LOG_INTERVAL_MS)
  }

  /** @param {import('@playwright/test/reporter').TestCase} test @param {import('@playwright/test/reporter').TestResult} result */
  onTestEnd(test, result) {
    const hasFailed = result.status !== test.expectedStatus && result.status !== 'skipped'
    const isRetried = hasFailed && result.retry < test.retries
    if (!isRetried) this.done += 1
    if (hasFailed) {
      if (!isRetried) this.failed += 1
      const name = `${relative(ROOT, test.location.file)}:${test.location.line} › ${test.title}`
      this.write(`${isRetried ? 'retrying' : 'failed'}: ${name}\n`)
    }
    if (isTerminal) this.printProgress()
  }

  onEnd() {
    clearInterval(this.timer)
    if (isTerminal) this.write('')
  }

  printProgress() {
    const line = `End-to-end tests: ${this.done} of ${this.total}${this.failed ? `, ${this.failed} failed` : ''}`
    this.write(isTerminal ? line : `${line}\n`)
  }

  /** @param {string} text */
  write(text) {
    process.stderr.write(isTerminal ? `\r\x1b[2K${text}` : text)
  }
}
