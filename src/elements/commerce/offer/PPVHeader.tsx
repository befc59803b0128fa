// The header of an offer, and the badge with the wallet's balance.
import type { ReactNode } from 'react'
import { getContentAdapter, hasContentAdapter } from '../../../base/app/items/contentAdapters'
import { getCorrectStoragePrefix } from '../../../base/app/items/storagePrefix'
import { getFontSize } from '../../../base/app/layout/fontSize'
import { s } from '../../../base/app/layout/sizes'
import { useAppStore } from '../../../base/app/stores/appStore'
import { testID } from '../../../base/app/testId'
import type { ContentItem } from '../../../base/schemas/contentItem'
import { buttonLook } from '../../../kit/components/buttons/buttonLook'
import { Image } from '../../../kit/components/images/Image'
import { Text } from '../../../kit/components/texts/Text'
import { View } from '../../../kit/focus/primitives'
import type { ModalStyle } from '../../../kit/styles/globalStyles'
import { buildPPVMeta } from '../../../services/commerce/offerMeta'
import { CoinsIcon, rowStyle } from './offerComponents'

type Props = {
  styling: ModalStyle
  data: ContentItem
  type?: string
  image?: string
  /** Shown at the right end of the header. */
  children?: ReactNode
}

export function PPVHeader({ styling, data, type, image, children }: Props) {
  const radius = useAppStore(state => Number(state.application.theme?.images?.radius) || 0)
  const language = useAppStore(state => state.selectedLanguage)
  const meta = buildPPVMeta(data, language)
  const size = { width: s(107), height: s(60) }
  const contentType = type === 'Program' ? 'Channels' : type
  return (
    <View style={[rowStyle, { gap: s(12) }]}>
      <View style={[size, thumbnail, { borderRadius: s(radius) / 2, opacity: image ? 1 : 0.5 }]}>
        {image && (
          <Image
            uri={getCorrectStoragePrefix({ imageUrl: image, contentType, height: size.height })}
            contentFit="contain"
            style={size}
          />
        )}
      </View>
      <View style={{ flex: 1, gap: s(4) }}>
        <Text
          numberOfLines={meta ? 1 : 2}
          style={{ color: styling.title_color, fontSize: getFontSize('text-lg'), fontWeight: 'bold' }}
        >
          {hasContentAdapter(data._contentType) ? getContentAdapter(data._contentType).getTitle(data) : ''}
        </Text>
        {meta && (
          <Text numberOfLines={1} style={{ color: styling.subtext_color, fontSize: getFontSize('text-sm') }}>
            {meta}
          </Text>
        )}
      </View>
      {children}
    </View>
  )
}

const thumbnail = { backgroundColor: 'rgba(0, 0, 0, 0.4)', overflow: 'hidden' } as const

type BadgeProps = { styling: ModalStyle; walletBalance: number; rentPrice: number; purchasePrice: number }

// Each background has its own text colour, because the theme's may be illegible on it.
const RED = { backgroundColor: 'crimson', color: '#ffffff' }
const ORANGE = { backgroundColor: 'orange', color: '#1a1a1a' }
const GREEN = { backgroundColor: 'mediumseagreen', color: '#1a1a1a' }

export function PPVWalletBadge({ styling, walletBalance, rentPrice, purchasePrice }: BadgeProps) {
  const { box, label } = buttonLook(styling)
  const fontSize = getFontSize('text-base')
  const { backgroundColor, color } = walletBalance < rentPrice ? RED : walletBalance < purchasePrice ? ORANGE : GREEN
  return (
    <View
      testID={testID('payperview', 'wallet', 'badge')}
      style={[
        rowStyle,
        { backgroundColor, borderRadius: box.borderRadius, paddingHorizontal: s(8), paddingVertical: s(5) },
      ]}
    >
      <CoinsIcon size={1.4 * fontSize} color={color} />
      <Text
        testID={testID('payperview', 'wallet', 'text')}
        numberOfLines={1}
        style={[label, { color, fontSize, marginLeft: s(6), marginRight: s(2) }]}
      >
        {walletBalance}
      </Text>
    </View>
  )
}
