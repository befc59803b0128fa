// The heading of a details page: the title's logo or name, and for programmes and recordings the channel's image.
import { useState } from 'react'
import { isBrowser, isWeb } from '../../../base/app/device/platform'
import { getCorrectStoragePrefix } from '../../../base/app/items/storagePrefix'
import { getFontSize } from '../../../base/app/layout/fontSize'
import { s } from '../../../base/app/layout/sizes'
import { useOrientation, useRealDimensions } from '../../../base/app/layout/windowDimensions'
import { shouldShowLogo } from '../../../base/app/operator/logoPlacement'
import { ScreenNames as S } from '../../../base/app/routes/screenNames'
import type { ContentItem } from '../../../base/schemas/contentItem'
import { Image } from '../../../kit/components/images/Image'
import { RemoteImageByArea } from '../../../kit/components/images/RemoteImageByArea'
import { RemoteImageHeightWidth } from '../../../kit/components/images/RemoteImageHeightWidth'
import { Text } from '../../../kit/components/texts/Text'
import { View } from '../../../kit/focus/primitives'
import { logoBackgroundStyle } from '../../../kit/styles/logoBackground'
import { getMediaLogoSizing } from '../../../kit/styles/mediaLogoSizing'
import { type DetailsRowProps, headingOf, isMediaPage, isProgramPage, titleColor } from './rowProps'

type Props = DetailsRowProps & { channel?: ContentItem; variant?: 'standard' | 'miracle' }

export function DetailsLogoRow(props: Props) {
  const { type, styling, channel, variant } = props
  const { width, height } = useRealDimensions()
  const isPortrait = useOrientation() === 'portrait'
  const [hasFailed, setFailed] = useState(false)
  const isProgram = isProgramPage(type)
  if (!shouldShowLogo(styling.placement) || !(isProgram || isMediaPage(type))) return null

  const [logo, name] = headingOf(props)
  const square = isProgram && channel?.images?.square
  const id = `logo_landscape_${type}`
  const minHeight = height * (isBrowser() ? 0.04 : 0.1)
  const box = { minHeight, justifyContent: 'center' } as const
  // On a miracle page, the logo has an absolute position and needs no reserved height.
  const reservedHeight = variant === 'miracle' ? undefined : minHeight
  const margin = type === S.Program ? 0 : s(type === S.Recording ? 5 : 10)
  return (
    <View testID={`${id}_container`} style={{ width: width * (isPortrait ? 0.8 : 0.5), alignItems: 'flex-start' }}>
      {square && <ChannelImage imageUrl={square} type={type} testID={`${id}_channel_image`} />}
      {logo && !hasFailed ? (
        <View testID={`${id}_logo_image`} style={{ ...box, marginVertical: margin }}>
          <Logo {...props} {...{ logo, name, reservedHeight }} onError={() => setFailed(true)} />
        </View>
      ) : (
        <View testID={`${id}_title_text`} style={{ ...box, maxWidth: '100%' }}>
          <Text
            testID={`${id}_text`}
            role="heading"
            aria-level={2}
            numberOfLines={2}
            style={{
              color: titleColor(styling),
              fontSize: getFontSize('text-3xl'),
              fontWeight: styling.texts?.title_bold ? 'bold' : 'normal',
            }}
          >
            {name}
          </Text>
        </View>
      )}
    </View>
  )
}

type LogoProps = Props & { logo: string; name?: string; reservedHeight?: number; onError: () => void }

function Logo({ type, channel, variant, logo, name, reservedHeight, onError }: LogoProps) {
  const { width, height } = useRealDimensions()
  const image = { 'aria-label': name, reservedHeight: reservedHeight, onError, style: logoBackgroundStyle('details') }
  if (!isProgramPage(type)) {
    const { requestWidth, ...area } = getMediaLogoSizing(width, height, variant)
    const uri = getCorrectStoragePrefix({ imageUrl: logo, width: requestWidth, contentType: type })
    return <RemoteImageByArea {...image} {...area} uri={uri} />
  }
  const size =
    type === S.Recording
      ? { desiredWidth: width * 0.25, desiredHeight: channel?.images?.square ? 60 : 100 }
      : { desiredWidth: width * 0.4, desiredHeight: height * (isWeb() && variant !== 'miracle' ? 0.04 : 0.1) }
  return <RemoteImageHeightWidth {...image} {...size} uri={logo} orgImage={logo} />
}

function ChannelImage({ imageUrl, type, testID }: { imageUrl: string; type: string; testID: string }) {
  const [hasFailed, setFailed] = useState(false)
  if (hasFailed) return null
  const isRecording = type === S.Recording
  const side = s(isRecording ? 30 : 35)
  const size = { width: side, height: side }
  return (
    <Image
      testID={testID}
      uri={getCorrectStoragePrefix({ imageUrl, contentType: 'Channels', ...size })}
      contentFit={isRecording ? 'contain' : 'cover'}
      style={{ ...size, marginBottom: isRecording ? 0 : s(5) }}
      onError={() => setFailed(true)}
    />
  )
}
