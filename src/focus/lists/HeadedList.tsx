import { createContext, type ReactNode, useContext } from 'react'
import { ItemSizeEvaluator, type ListProps } from './ItemSizeEvaluator'

const HeaderContext = createContext<ReactNode>(null)
const Header = () => useContext(HeaderContext)

/** A list below a header that changes often, such as with each letter typed in it: the rows aren't drawn anew for that. */
export function HeadedList<T>({ header, ...list }: Omit<ListProps<T>, 'ListHeaderComponent'> & { header: ReactNode }) {
  return (
    <HeaderContext value={header}>
      <ItemSizeEvaluator {...list} ListHeaderComponent={<Header />} />
    </HeaderContext>
  )
}
