// The logo or the name of a title, or of a channel's programme.
import { useState } from 'react'
import { isWeb } from '../../../base/app/device/platform'
import { getSubItemAdapter } from '../../../base/app/items/contentAdapters'
import { getCorrectStoragePrefix } from '../../../base/app/items/storagePrefix'
import { getFontSize } from '../../../base/app/layout/fontSize'
import { getRealHeight, getRealWidth, isPortraitLayout, s } from '../../../base/app/layout/sizes'
import { shouldShowLogo } from '../../../base/app/operator/logoPlacement'
import { isSubItemData } from '../../../base/schemas/subItem'
import { Image } from '../../../kit/components/images/Image'
import { RemoteImageHeightWidth } from '../../../kit/components/images/RemoteImageHeightWidth'
import { Text } from '../../../kit/components/texts/Text'
import { type Style, View } from '../../../kit/focus/primitives'
import { logoBackgroundStyle } from '../../../kit/styles/logoBackground'
import { type ItemRowProps, isCentredInfoHero, isLiveStream, subtextColor, titleStyle } from './rowProps'

type Size = { width: number; height: number }
type Item = ItemRowProps['item']

type Props = ItemRowProps & {
  /** Hides the images and the subtitle. */
  isRailItem?: boolean
  desiredImageWidth?: number
  /** With a height, the row is compact: square images are beside the name, not above it. */
  desiredImageHeight?: number
  titleMaxWidth?: number
  /** `true` shows the name where the descriptor hides logos; `false` never shows it. */
  alwaysShowTitle?: boolean
}

const idOf = (item: Item, role: string) => `helpers_landscape_logo_${item._contentType}_${role}`

export function LogoRow(props: Props) {
  const { item, styling, isRailItem, desiredImageWidth, desiredImageHeight, titleMaxWidth, alwaysShowTitle } = props
  const isLive = isLiveStream(item._contentType)
  const program = isLive ? props.program : undefined
  const [logo, name] = program ? [program.l, program.n] : [item.images?.logo, item.name]
  const [failedLogo, setFailedLogo] = useState<string>()
  if (failedLogo && failedLogo !== logo) setFailedLogo(undefined)
  const allowsLogo = shouldShowLogo(styling?.placement)
  if (!(logo || name) || !(allowsLogo || alwaysShowTitle)) return null

  const isPortrait = isPortraitLayout()
  const isCompact = desiredImageHeight !== undefined
  const textAlign = !isCompact && isCentredInfoHero(styling) ? 'center' : undefined
  const subtitle = isSubItemData(item) && !isRailItem && getSubItemAdapter(item._contentType).getSubtitle(item)
  const box = {
    width: desiredImageWidth || getRealWidth() * (isPortrait ? 0.6 : 0.4),
    height: desiredImageHeight ?? getRealHeight() * (isPortrait ? 0.25 : isWeb() ? 0.04 : 0.1),
  }
  const rowWidth = titleMaxWidth ?? (isPortrait ? getRealWidth() - s(40) : getRealWidth() * 0.7)
  const showsLogo = logo && !isRailItem && allowsLogo && logo !== failedLogo
  return (
    <View
      testID={idOf(item, 'view_container')}
      style={
        isCompact
          ? { width: '100%', marginBottom: s(2), flexDirection: 'row', alignItems: 'center', gap: s(8) }
          : { width: rowWidth, marginBottom: s(5), alignItems: textAlign }
      }
    >
      {isLive && !isRailItem && (
        <Square
          item={item}
          side={s(isPortrait ? 50 : 35)}
          testID={idOf(item, 'image_element')}
          style={{ marginBottom: isPortrait || isCompact ? 0 : s(5) }}
        />
      )}
      {!isRailItem && <SubItemSquare item={item} side={s(isPortrait ? 64 : 48)} marginBottom={isCompact ? 0 : s(8)} />}
      <View
        testID={idOf(item, 'text_view_container')}
        style={isCompact ? { flexShrink: 1 } : { alignItems: textAlign }}
      >
        {showsLogo ? (
          <Logo
            item={item}
            name={name}
            logo={logo}
            box={box}
            requestedWidth={getRealWidth() * 0.25}
            margin={s(isCompact ? 3 : 15)}
            background={isCompact ? undefined : logoBackgroundStyle('hero')}
            onError={() => setFailedLogo(logo)}
          />
        ) : (
          alwaysShowTitle !== false && (
            <Text
              testID={idOf(item, 'text_label')}
              numberOfLines={2}
              style={{ ...titleStyle(styling), textAlign, fontSize: getFontSize(isPortrait ? 'text-2xl' : 'text-3xl') }}
            >
              {name}
            </Text>
          )
        )}
        {subtitle && (
          <Text
            testID={idOf(item, 'subtitle_label')}
            numberOfLines={1}
            style={{
              marginTop: s(2),
              textAlign,
              color: subtextColor(styling),
              fontSize: getFontSize(isPortrait ? 'text-base' : 'text-lg'),
            }}
          >
            {subtitle}
          </Text>
        )}
      </View>
    </View>
  )
}

/** A `LogoRow` with a fixed width, for a hero whose texts are in a box. */
export function LogoRowBoxed({
  item,
  program,
  styling,
  width,
  logoSize,
}: ItemRowProps & { width: number; logoSize: Size }) {
  const [failedLogo, setFailedLogo] = useState<string>()
  if (!shouldShowLogo(styling?.placement)) return null
  const title = { ...titleStyle(styling), fontSize: getFontSize('text-2xl') }
  if (program && isLiveStream(item._contentType)) {
    const id = `helpers_landscape_logo_boxed_${item._contentType}`
    return (
      <View testID={`${id}_view_container`} style={{ width, gap: s(5) }}>
        <Square item={item} side={s(35)} testID={`${id}_image_element`} />
        <Text testID={`${id}_text_label`} numberOfLines={1} style={title}>
          {program.n}
        </Text>
      </View>
    )
  }
  const logo = item.images?.logo
  return (
    <View testID={idOf(item, 'view_container')} style={{ width, alignItems: 'flex-start' }}>
      <SubItemSquare item={item} side={s(48)} marginBottom={s(8)} />
      {logo && logo !== failedLogo ? (
        <Logo
          item={item}
          name={item.name}
          logo={logo}
          box={logoSize}
          requestedWidth={logoSize.width}
          margin={s(15)}
          background={logoBackgroundStyle('hero')}
          onError={() => setFailedLogo(logo)}
        />
      ) : (
        <Text testID={idOf(item, 'text_label')} numberOfLines={2} style={title}>
          {item.name}
        </Text>
      )}
    </View>
  )
}

type LogoProps = {
  item: Item
  name: string | undefined
  logo: string
  box: Size
  requestedWidth: number
  margin: number
  background: Style
  onError: () => void
}

function Logo({ item, name, logo, box, requestedWidth, margin, background, onError }: LogoProps) {
  const contentType = item._contentType
  return (
    <RemoteImageHeightWidth
      key={logo}
      uri={getCorrectStoragePrefix({ imageUrl: logo, width: requestedWidth, contentType })}
      orgImage={logo}
      contentType={contentType}
      aria-label={name}
      desiredWidth={box.width}
      desiredHeight={box.height}
      style={[{ marginVertical: margin }, background]}
      onError={onError}
    />
  )
}

function Square({ item, side, testID, style }: { item: Item; side: number; testID: string; style?: Style }) {
  const imageUrl = item.images?.square
  if (!imageUrl) return null
  const size = { width: side, height: side }
  const uri = getCorrectStoragePrefix({ imageUrl, contentType: item._contentType, ...size })
  return <Image key={uri} uri={uri} testID={testID} style={[size, style]} />
}

function SubItemSquare({ item, side, marginBottom }: { item: Item; side: number; marginBottom: number }) {
  if (!isSubItemData(item)) return null
  const testID = `helpers_landscape_subitem_square_${item._contentType}_image_element`
  return <Square item={item} side={side} testID={testID} style={{ borderRadius: s(4), marginBottom }} />
}
