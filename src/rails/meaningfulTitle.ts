// The first is what the operator's editing system puts into a new title.
const PLACEHOLDER_TITLES: readonly (string | null | undefined)[] = ['Edit to add your text', '', undefined, null]

export const isMeaningfulTitle = (title: string | null | undefined): title is string =>
  !PLACEHOLDER_TITLES.includes(title)
