// The first text is the default for new titles in the operator's editing system.
const PLACEHOLDER_TITLES: readonly (string | null | undefined)[] = ['Edit to add your text', '', undefined, null]

export const isMeaningfulTitle = (title: string | null | undefined): title is string =>
  !PLACEHOLDER_TITLES.includes(title)
