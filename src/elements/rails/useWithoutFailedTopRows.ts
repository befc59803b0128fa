import { useCallback, useEffect, useMemo, useState } from 'react'
import { onRetryTrigger } from '../../base/app/routes/retryTriggers'

const NONE: string[] = []

/** Removes failed rows at the top of a list. */
export function useWithoutFailedTopRows<Row>(all: Row[], keyOf: (row: Row) => string) {
  const [failed, setFailed] = useState(NONE)
  useEffect(() => (failed === NONE ? undefined : onRetryTrigger(() => setFailed(NONE))), [failed])
  const first = all.findIndex(row => !failed.includes(keyOf(row)))
  const rows = useMemo(() => (first < 0 ? [] : all.slice(first)), [all, first])
  const onFailure = useCallback((row: Row) => setFailed(before => [...before, keyOf(row)]), [keyOf])
  return { rows, onFailure }
}
