import { useState } from 'react'
import type { FocusToken } from '../components/Pressable'

/** Lets the first tile of a page take the focus by itself, once: it is drawn again whenever the viewer comes near it. */
export function useFirstFocusToken(isWanted = true): FocusToken {
  const [token] = useState(() => ({
    value: isWanted,
    consume() {
      token.value = false
    },
  }))
  return token
}
