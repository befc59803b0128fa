import { useEffect, useEffectEvent, useState } from 'react'

type Answer<Data> = { isAwaited: boolean; data?: Data }

/** What a promotion shows: what its page has asked for, each time anew, or else its own answer, which it then keeps. */
export function usePromotionData<Data>(given: Data | undefined, ask: () => Promise<Data | undefined>): Answer<Data> {
  const [answer, setAnswer] = useState<Answer<Data>>({ isAwaited: given === undefined, data: given })
  const start = useEffectEvent(() => {
    if (!answer.isAwaited) return
    const settle = (data?: Data) => setAnswer({ isAwaited: false, data })
    ask().then(settle, () => settle())
  })
  useEffect(() => start(), [])
  return given === undefined ? answer : { isAwaited: false, data: given }
}
