// The heading of a portrait page: the title's logo or name, and for programmes and recordings the channel's image.
import { useState } from 'react'
import { isBrowser } from '../../../../base/app/device/platform'
import { getCorrectStoragePrefix } from '../../../../base/app/items/storagePrefix'
import { getContentAreaWidth } from '../../../../base/app/layout/contentWidth'
import { getFontSize } from '../../../../base/app/layout/fontSize'
import { s } from '../../../../base/app/layout/sizes'
import { useRealDimensions } from '../../../../base/app/layout/windowDimensions'
import { shouldShowLogo } from '../../../../base/app/operator/logoPlacement'
import { ScreenNames as S } from '../../../../base/app/routes/screenNames'
import type { ContentItem } from '../../../../base/schemas/contentItem'
import { Image } from '../../../../kit/components/images/Image'
import { RemoteImageHeightWidth } from '../../../../kit/components/images/RemoteImageHeightWidth'
import { Text } from '../../../../kit/components/texts/Text'
import { View } from '../../../../kit/focus/primitives'
import { logoBackgroundStyle } from '../../../../kit/styles/logoBackground'
import { useNetworkContext } from '../../../../services/content/connection/network'
import { type DetailsRowProps, headingOf, isMediaPage, isProgramPage, titleColor } from '../../rows/rowProps'

type Props = DetailsRowProps & {
  channel?: ContentItem
  alignItems?: 'center'
  /** Limits the logo's height, except for programmes and recordings. 0 removes the limit. */
  desiredHeight?: number
}

export function PortraitLogoRow(props: Props) {
  const { type, styling, channel, alignItems = 'flex-start' } = props
  const { height } = useRealDimensions()
  const [hasFailed, setFailed] = useState(false)
  const isProgram = isProgramPage(type)
  if (!shouldShowLogo(styling.placement) || !(isProgram ? channel : isMediaPage(type))) return null

  const [logo, name] = headingOf(props)
  const id = `logo_portrait_${isProgram ? type.toLowerCase() : 'media'}`
  const reservedHeight = height * (isBrowser() ? 0.04 : 0.06)
  const box = { minHeight: reservedHeight, maxWidth: '100%', justifyContent: 'center' } as const
  return (
    <View testID={isProgram ? `${id}_container` : `logo_portrait_${type}_container`} style={{ alignItems }}>
      {isProgram && <ChannelImage channel={channel} type={type} testID={`${id}_channel_image`} />}
      {logo && !hasFailed ? (
        <View
          testID={`${id}_logo_image`}
          style={{ ...box, marginVertical: type === S.Recording ? 0 : s(isProgram ? 6 : 5) }}
        >
          <Logo {...props} {...{ logo, name, reservedHeight }} onError={() => setFailed(true)} />
        </View>
      ) : (
        <View testID={`${id}_title_text`} style={box}>
          <Text
            testID={`${id}_text`}
            role="heading"
            aria-level={2}
            numberOfLines={2}
            style={{
              color: titleColor(styling),
              fontSize: getFontSize(type === S.Program ? 'text-3xl' : 'text-4xl'),
              fontWeight: styling.texts?.title_bold ? 'bold' : 'normal',
              textAlign: props.alignItems,
            }}
          >
            {name}
          </Text>
        </View>
      )}
    </View>
  )
}

type LogoProps = Props & { logo: string; name?: string; reservedHeight: number; onError(): void }

function Logo({ type, desiredHeight, logo, name, reservedHeight, onError }: LogoProps) {
  const { height } = useRealDimensions()
  const width = getContentAreaWidth()
  const { connected } = useNetworkContext()
  const file = { contentType: type, uri: logo, orgImage: logo, reservedHeight: reservedHeight }
  const image = { ...file, 'aria-label': name, onError, style: logoBackgroundStyle('details') }
  if (type === S.Recording) return <RemoteImageHeightWidth {...image} desiredWidth={width * 0.25} desiredHeight={50} />
  const desiredWidth = width * 0.6
  if (type === S.Program) {
    return <RemoteImageHeightWidth {...image} desiredWidth={desiredWidth} desiredHeight={height * 0.25} />
  }
  return (
    <RemoteImageHeightWidth
      {...image}
      uri={getCorrectStoragePrefix({ imageUrl: logo, width: desiredWidth, contentType: type })}
      orgImage={connected ? logo : undefined}
      desiredWidth={desiredWidth}
      desiredHeight={desiredHeight ?? height * 0.25}
    />
  )
}

function ChannelImage({ channel, type, testID }: Pick<Props, 'channel' | 'type'> & { testID: string }) {
  const isRecording = type === S.Recording
  const side = s(isRecording ? 30 : 35)
  const size = { width: side, height: side }
  const imageUrl = channel?.images?.square
  return (
    <Image
      testID={testID}
      uri={imageUrl && getCorrectStoragePrefix({ imageUrl, contentType: 'Channels', ...size })}
      contentFit={isRecording ? 'contain' : 'cover'}
      style={{ ...size, marginBottom: isRecording ? 0 : s(10) }}
    />
  )
}
