// The table of what was reached beside what is aimed at: its rows as they are measured, and errors.
import type { Reporter, TestCase, TestResult } from '@playwright/test/reporter'

export const printRow = (what: string, reached: string, target: string) =>
  console.log(`${what.padEnd(74)}${reached.padEnd(68)}${target}`)

/** The time that this part of the times stays below: 0.5 gives the median. */
export const quantile = (times: number[], part: number) =>
  [...times].sort((a, b) => a - b)[Math.floor(times.length * part)] ?? 0

export default class Figures implements Reporter {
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
