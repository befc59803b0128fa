// The upper part of a portrait page: poster, name, facts, description and buttons.
import type { ReactNode } from 'react'
import { getContentInset } from '../../../base/app/layout/contentInsets'
import { s } from '../../../base/app/layout/sizes'
import { useRealDimensions } from '../../../base/app/layout/windowDimensions'
import { ScreenNames } from '../../../base/app/routes/screenNames'
import { BackAndShareRow } from '../../../kit/components/buttons/BackAndShareRow'
import { FadeIn } from '../../../kit/components/FadeIn'
import { View } from '../../../kit/focus/primitives'
import { buttonHandlersOf } from '../buttons/handlers'
import type { DetailsShellContext } from '../core/DetailsScreenShell'
import { type DetailsRowProps, HEAD_FADE_MS } from '../rows/rowProps'
import { DetailsButtonRowPortrait } from './DetailsButtonRowPortrait'
import { DetailsPortraitProgressRow } from './head/DetailsPortraitProgressRow'
import { PortraitBackgroundImage } from './head/PortraitBackgroundImage'
import { PortraitLogoRow } from './head/PortraitLogoRow'
import { PortraitPayPerViewStatus } from './head/PortraitPayPerViewStatus'
import { PortraitStatusTimeRow } from './head/PortraitStatusTimeRow'
import { ShortCoverPortrait } from './head/ShortCoverPortrait'
import { PortraitDescriptionRow } from './texts/PortraitDescriptionRow'

type Props = DetailsRowProps & {
  shell: Pick<DetailsShellContext, 'channel' | 'actions' | 'progressStyle'>
  /** A gradient over the poster. */
  fade: ReactNode
  /** Height of the box with the poster and its gradient. */
  fadeHeight?: number
  facts: ReactNode
  isCentred?: boolean
  isFromSocialSharing?: boolean
}

/** The texts' top margin, as a share of the window's height. */
const POSTER_SHARE = 0.4

export function PortraitHead({ shell, fade, fadeHeight, facts, isCentred, isFromSocialSharing, ...row }: Props) {
  const { channel, actions, progressStyle } = shell
  const { item, styling } = row
  const contentTop = useRealDimensions().height * POSTER_SHARE
  const isShort = row.type === ScreenNames.Short
  const inset = { marginHorizontal: getContentInset('details') }
  const align = isCentred ? 'center' : undefined
  const { onPressShare } = buttonHandlersOf(actions, styling)
  return (
    <>
      <BackAndShareRow styling={styling} item={item} onPressBack={actions.handleBack} onPressShare={onPressShare} />
      {/* Poster and gradient fade out at the bottom. */}
      <View
        pointerEvents="none"
        style={{
          position: 'absolute',
          width: '100%',
          height: fadeHeight ?? '100%',
          WebkitMaskImage: `linear-gradient(to top, #0000, #000 ${s(120)}px)`,
        }}
      >
        <PortraitBackgroundImage {...row} />
        {fade}
      </View>
      {isShort && <ShortCoverPortrait item={item} contentTop={contentTop} />}
      <PortraitPayPerViewStatus {...row} />
      <View testID="top_portrait_view_container_9" style={{ marginTop: contentTop }}>
        <FadeIn duration={HEAD_FADE_MS}>
          <View testID="top_portrait_view_container_10" style={inset}>
            <PortraitLogoRow {...row} channel={channel} alignItems={align} desiredHeight={0} />
            <View testID="top_portrait_horizontal_scroll_logo">
              <PortraitStatusTimeRow {...row} channel={channel} isCentred={isCentred} />
              {facts}
              {!isFromSocialSharing && (
                <DetailsPortraitProgressRow
                  {...row}
                  progressStyle={progressStyle}
                  style={{ marginTop: isCentred ? s(13) : 0 }}
                />
              )}
            </View>
          </View>
        </FadeIn>
        <View testID="top_portrait_view_container_12" style={{ ...inset, marginTop: s(6) }}>
          <PortraitDescriptionRow {...row} textAlign={align} />
        </View>
        {!isFromSocialSharing && <DetailsButtonRowPortrait {...row} channel={channel} actions={actions} />}
        <View
          testID="top_portrait_view_container_13"
          style={{ height: s(12), marginBottom: s(isShort ? 88 : isCentred ? 6 : 0) }}
        />
      </View>
    </>
  )
}
