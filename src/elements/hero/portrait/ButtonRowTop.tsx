import { s } from '../../../base/app/layout/sizes'
import { useAppStore } from '../../../base/app/stores/appStore'
import { Image } from '../../../kit/components/images/Image'
import { useBrandingLogo } from '../../../kit/styles/branding'

/** The operator's logo above the cards. */
export function ButtonRowTop({ top, left }: { top: number; left: number }) {
  const logo = useBrandingLogo()
  const isInHeader = useAppStore(({ application }) => 'logowide' in (application.screens?.[0]?.header?.[0] ?? {}))
  if (isInHeader || !logo) return null
  return (
    <Image
      testID="single_portrait_view_container_7"
      uri={logo}
      contentFit="contain"
      style={{ position: 'absolute', top: top + s(7), left, width: s(125), height: s(31.25), objectPosition: 'left' }}
    />
  )
}
