import { useState } from 'react'
import type { FirstFocusToken } from '../../kit/components/Pressable'

/**
 * Lets the first tile of a page take the focus once. The tile remounts whenever it scrolls into view, and must not take
 * the focus again.
 */
export function useFirstFocusToken(isWanted = true): FirstFocusToken {
  const [token] = useState(() => ({
    value: isWanted,
    consume() {
      token.value = false
    },
  }))
  return token
}
