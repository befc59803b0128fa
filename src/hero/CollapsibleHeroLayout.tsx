import type { ReactNode } from 'react'
import type { ScreenElementEntry } from '../schemas/descriptor'

type Props = {
  hero: readonly ScreenElementEntry[]
  paddingLeft?: number
  marginTop?: number
  contentLeadsWithMenu?: boolean
  testID?: string
  children?: ReactNode
}

export function CollapsibleHeroLayout({ children }: Props) {
  return children
}
