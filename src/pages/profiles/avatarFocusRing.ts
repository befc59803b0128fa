import { memoized } from '../../kit/styles/memoized'

/** The focus animation of an avatar. */
export const avatarFocusRing = memoized((borderColor: string | undefined, borderWidth: number) => ({
  type: 'scale_with_border',
  focus: { duration: 150, borderColor: borderColor || '#999999', borderWidth },
}))
