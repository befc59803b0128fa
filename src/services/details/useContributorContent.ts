import { createContext, useContext } from 'react'
import type { SearchData } from '../../base/app/stores/searchStore'

export type ContributorContent = {
  status: 'idle' | 'loading' | 'ready' | 'error'
  slots: Partial<SearchData>
  /** The person's image in the search results. */
  personImage?: string
}

export const ContributorContentContext = createContext<ContributorContent>({ status: 'idle', slots: {} })

/** The works of the person whose page the caller is on. */
export const useContributorContent = (): ContributorContent => useContext(ContributorContentContext)
