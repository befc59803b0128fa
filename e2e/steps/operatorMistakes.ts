import type { ConsoleMessage, Page } from '@playwright/test'

/** Whether a line of the console names a mistake in the operator's descriptor or data. */
export const namesMistake = (message: ConsoleMessage): boolean => message.text().startsWith('[operator]')

/** Collects these lines from now on. */
export function collectMistakes(page: Page): string[] {
  const lines: string[] = []
  page.on('console', message => {
    if (namesMistake(message)) lines.push(message.text())
  })
  return lines
}
