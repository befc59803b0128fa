import { useState } from 'react'
import type { FirstFocusToken } from '../../kit/components/Pressable'

/** Lets an element take the first focus once. */
export function useFirstFocusToken(isWanted = true): FirstFocusToken {
  const [token] = useState(() => ({
    value: isWanted,
    consume() {
      token.value = false
    },
  }))
  return token
}
