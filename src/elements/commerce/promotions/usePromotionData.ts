import { useEffect, useEffectEvent, useState } from 'react'

type PromotionData<Data> = { isLoading: boolean; data?: Data }

/** Returns the `given` data of a promotion, or else requests the data once. */
export function usePromotionData<Data>(
  given: Data | undefined,
  request: () => Promise<Data | undefined>,
): PromotionData<Data> {
  const [ownData, setOwnData] = useState<PromotionData<Data>>({ isLoading: given === undefined, data: given })
  const start = useEffectEvent(() => {
    if (!ownData.isLoading) return
    const settle = (data?: Data) => setOwnData({ isLoading: false, data })
    request().then(settle, () => settle())
  })
  useEffect(() => start(), [])
  return given === undefined ? ownData : { isLoading: false, data: given }
}
