import { useEffect } from 'react'
import { warnOperator } from '../../../base/app/deployment/warnOperator'
import { useNavigationClearance } from '../../../base/app/layout/navigationClearance'
import { s } from '../../../base/app/layout/sizes'
import { getTranslation } from '../../../base/app/texts/texts'
import { CentredText } from '../../../kit/components/texts/CentredText'
import { View } from '../../../kit/focus/primitives'

const MARGIN = 15

/** Shown for routes without a screen in the descriptor. */
export function NoScreenFallback({ screenType }: { screenType: string }) {
  useEffect(
    () => warnOperator(`The descriptor has no screen "${screenType}", so its page isn't available`),
    [screenType],
  )
  const { top, left } = useNavigationClearance()
  const padding = { paddingTop: top, paddingLeft: left + s(MARGIN), paddingRight: s(MARGIN) }
  return (
    <View style={{ flexGrow: 1, alignItems: 'center', justifyContent: 'center', ...padding }}>
      <CentredText size="text-lg">{getTranslation('no_screem_available')}</CentredText>
    </View>
  )
}
