// The operator's logo at the top of a side menu.
import { isTablet, isWeb } from '../../base/app/device/platform'
import { s } from '../../base/app/layout/sizes'
import { getTranslation } from '../../base/app/texts/texts'
import { FadeIn } from '../../kit/components/FadeIn'
import { Image } from '../../kit/components/images/Image'
import { Pressable } from '../../kit/components/Pressable'
import { View } from '../../kit/focus/primitives'

type Props = { logoUri: string; iconUri?: string; onPress: () => void; height?: number; menuOpen?: boolean }

export function NavigatorLogo({ onPress, height = 135, ...images }: Props) {
  const container = {
    testID: 'navigator_logo_container',
    style: { width: '100%', height, flexDirection: 'row', alignItems: 'center', justifyContent: 'center' },
    children: <Logo {...images} />,
  } as const
  if (!isWeb() && !isTablet()) return <View {...container} />
  // The logo has no focus style, so it must not get the focus.
  return <Pressable {...container} accessibilityLabel={getTranslation('home')} focusable={false} onPress={onPress} />
}

function Logo({ logoUri, iconUri, menuOpen }: Pick<Props, 'logoUri' | 'iconUri' | 'menuOpen'>) {
  if (menuOpen === undefined) {
    return (
      <Image
        uri={logoUri}
        contentFit="contain"
        testID="navigator_logo_image"
        style={{ width: 150, maxWidth: '85%', height: 75 }}
      />
    )
  }
  if (menuOpen) {
    return (
      <FadeIn duration={300}>
        <Image uri={logoUri} contentFit="contain" style={{ width: s(100), height: s(35) }} />
      </FadeIn>
    )
  }
  const style = { width: s(25), height: s(25), alignSelf: 'flex-start', marginTop: s(10) } as const
  return <Image uri={iconUri || logoUri} contentFit="contain" style={style} />
}
