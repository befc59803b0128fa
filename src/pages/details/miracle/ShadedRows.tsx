import { type ReactNode, useState } from 'react'
import { s } from '../../../base/app/layout/sizes'
import { getClientColors } from '../../../base/app/operator/clientColors'
import { View } from '../../../kit/focus/primitives'
import { hexToRgba } from '../../../kit/styles/colors'
import { usePageBackgroundColor } from '../../../kit/styles/pageColors'

/** Gives the rows below the title a background. */
export function ShadedRows({ children }: { children: ReactNode }) {
  const page = usePageBackgroundColor()
  const [{ details = page }] = useState(getClientColors)
  const backgroundImage = `linear-gradient(${hexToRgba(details, 0)}, ${hexToRgba(details, 0.8)} ${s(90)}px)`
  return <View style={{ flexGrow: 1, backgroundImage }}>{children}</View>
}
