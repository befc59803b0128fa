import { useCallback, useEffect, useMemo, useState } from 'react'
import { onRetryTrigger } from '../app/routes/retryTriggers'

const NONE: string[] = []

/**
 * The first row takes the focus over from the loader, so rows that have failed at the top must make way until they are
 * tried again. One further down takes no room, and the arrows pass it. `keyOf` must keep its identity.
 */
export function useWithoutFailedTopRows<Row>(all: Row[], keyOf: (row: Row) => string) {
  const [failed, setFailed] = useState(NONE)
  useEffect(() => (failed === NONE ? undefined : onRetryTrigger(() => setFailed(NONE))), [failed])
  const first = all.findIndex(row => !failed.includes(keyOf(row)))
  const rows = useMemo(() => (first < 0 ? [] : all.slice(first)), [all, first])
  const onFailure = useCallback((row: Row) => setFailed(before => [...before, keyOf(row)]), [keyOf])
  return { rows, onFailure }
}
