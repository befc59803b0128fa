// Determines the element that an entry of a screen's header shows.

/** If an entry has several kinds, the first that the viewer may see applies. */
const KINDS = [
  'ads',
  'messages',
  'otas',
  'filterbars',
  'searchbars',
  'dvrprogress',
  'logotime',
  'logowide',
  'menus',
] as const

export type HeaderKind = (typeof KINDS)[number]

const NOT_FOR_REVIEW: readonly HeaderKind[] = ['ads', 'messages', 'otas', 'searchbars']

export const headerKindOf = (entry: object, viewer: { isReview: boolean; isSplit: boolean }): HeaderKind | undefined =>
  KINDS.find(
    kind =>
      kind in entry && !(viewer.isReview && NOT_FOR_REVIEW.includes(kind)) && !(viewer.isSplit && kind === 'logotime'),
  )
