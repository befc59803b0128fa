export type MetaPart = string | number | null | undefined

/** "Comedy · 2021". Empty parts and numbers that aren't positive are left out. */
export const buildMetaLine = (parts: readonly MetaPart[]): string =>
  parts
    .map(part => (typeof part === 'number' ? part > 0 && String(part) : part?.trim()))
    .filter(Boolean)
    .join(' · ')
