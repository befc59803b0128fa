/*
 * Fetches a contributor's content by name and shares it through a context, so that the components
 * inside read one result instead of each sending a request. The state starts as loading and ends
 * as ready or error.
 */
import { type ReactNode, useEffect, useState } from 'react'
import { fetchContributorContent } from '../../content/catalogue/search/search'
import { type ContributorContent, ContributorContentContext } from '../service/useContributorContent'

/** Loads the works of a person once, for the page and its rails. */
export function ContributorContentProvider({ name, children }: { name: string; children: ReactNode }) {
  const [content, setContent] = useState<ContributorContent>({ status: 'loading', slots: {} })
  useEffect(() => {
    // Each run of the effect has its own controller, so an answer is judged by the request it
    // belongs to.
    const request = new AbortController()
    // An aborted request may still settle, often as a rejection. Without this check, leaving a
    // name would show up as an error, or a late answer would replace a newer one.
    const show = (answer: ContributorContent) => request.signal.aborted || setContent(answer)
    fetchContributorContent(name, request.signal).then(
      found => show({ status: 'ready', ...found }),
      () => show({ status: 'error', slots: {} }),
    )
    // Runs when the name changes and when the provider unmounts.
    return () => request.abort()
  }, [name])
  return <ContributorContentContext value={content}>{children}</ContributorContentContext>
}
