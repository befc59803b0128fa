import { createContext, type ReactNode, useContext } from 'react'
import { ItemSizeEvaluator, type ListProps } from './ItemSizeEvaluator'

const HeaderContext = createContext<ReactNode>(null)
const Header = () => useContext(HeaderContext)

/**
 * A list below a header that changes often, such as with each letter typed into it. The rows don't re-render with the
 * header.
 */
export function ListWithHeader<T>({
  header,
  ...list
}: Omit<ListProps<T>, 'ListHeaderComponent'> & { header: ReactNode }) {
  return (
    <HeaderContext value={header}>
      <ItemSizeEvaluator {...list} ListHeaderComponent={<Header />} />
    </HeaderContext>
  )
}
