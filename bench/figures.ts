// Shows what the measurements print, and errors.
import type { Reporter, TestCase, TestResult } from '@playwright/test/reporter'

export default class Figures implements Reporter {
  onStdOut(text: string | Buffer): void {
    process.stdout.write(text)
  }

  onTestEnd(test: TestCase, { error }: TestResult): void {
    if (error) console.log(`${test.title}: ${error.message ?? error.value}`)
  }
}
