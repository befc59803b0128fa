import { type ReactNode, useEffect, useState } from 'react'
import { onRetryTrigger } from '../../../base/app/routes/retryTriggers'
import { fetchContributorContent } from '../../../services/content/catalogue/search/search'
import { type ContributorContent, ContributorContentContext } from '../../../services/details/useContributorContent'

/** Loads the works of a person for the page and its rails, and retries after a failure. */
export function ContributorContentProvider({ name, children }: { name: string; children: ReactNode }) {
  const [content, setContent] = useState<ContributorContent>({ status: 'loading', slots: {} })
  const [attempt, setAttempt] = useState(0)
  // biome-ignore lint/correctness/useExhaustiveDependencies: each attempt loads again
  useEffect(() => {
    const request = new AbortController()
    const show = (result: ContributorContent) => request.signal.aborted || setContent(result)
    fetchContributorContent(name, request.signal).then(
      found => show({ status: 'ready', ...found }),
      () => show({ status: 'error', slots: {} }),
    )
    return () => request.abort()
  }, [name, attempt])
  const hasFailed = content.status === 'error'
  useEffect(() => (hasFailed ? onRetryTrigger(() => setAttempt(count => count + 1)) : undefined), [hasFailed])
  return <ContributorContentContext value={content}>{children}</ContributorContentContext>
}
