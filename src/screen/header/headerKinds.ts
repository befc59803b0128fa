// Which element an entry of a screen's header draws.

/** Of an entry with several of these, the first that the viewer may see counts. */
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

/** `isSplit`: the split menu's top bar stands where the logo and the time would. */
export const headerKindOf = (entry: object, viewer: { isReview: boolean; isSplit: boolean }): HeaderKind | undefined =>
  KINDS.find(
    kind =>
      kind in entry && !(viewer.isReview && NOT_FOR_REVIEW.includes(kind)) && !(viewer.isSplit && kind === 'logotime'),
  )
