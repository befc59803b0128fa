export type MetaPart = string | number | null | undefined

/** "Comedy · 2021" */
export const buildMetaLine = (parts: readonly MetaPart[]): string =>
  parts
    .map(part => (typeof part === 'number' ? part > 0 && String(part) : part?.trim()))
    .filter(Boolean)
    .join(' · ')
