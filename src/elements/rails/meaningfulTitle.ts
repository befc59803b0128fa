// In descriptors, the first text stands for a title that the operator hasn't edited.
const PLACEHOLDER_TITLES: readonly (string | null | undefined)[] = ['Edit to add your text', '', undefined, null]

export const isMeaningfulTitle = (title: string | null | undefined): title is string =>
  !PLACEHOLDER_TITLES.includes(title)
