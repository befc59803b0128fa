// The reporter of the benchmarks. Prints a table of measured values beside their targets, and errors.
import type { Reporter, TestCase, TestResult } from '@playwright/test/reporter'

export const printRow = (what: string, reached: string, target: string) =>
  console.log(`${what.padEnd(74)}${reached.padEnd(68)}${target}`)

/** The value below which the given share of all times lies: 0.5 gives the median. */
export const quantile = (times: number[], share: number) =>
  [...times].sort((a, b) => a - b)[Math.floor(times.length * share)] ?? 0

export default class BenchmarkReporter implements Reporter {
  onBegin(): void {
    printRow('', 'reached', 'target')
  }

  onStdOut(text: string | Buffer): void {
    process.stdout.write(text)
  }

  onTestEnd(test: TestCase, { error }: TestResult): void {
    if (error) console.log(`${test.title}: ${error.message ?? error.value}`)
  }
}
