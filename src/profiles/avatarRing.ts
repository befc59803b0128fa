import { memoized } from '../styles/memoized'

/** How the picture of a profile shows the focus. The border has its room at rest too. */
export const avatarRing = memoized((borderColor: string | undefined, borderWidth: number) => ({
  type: 'scale_with_border',
  focus: { duration: 150, borderColor: borderColor || '#999999', borderWidth },
}))
