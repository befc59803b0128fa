// The first screenful of an upright page: the poster, and over its lower part the name, the facts, the text and the buttons.
import type { ReactNode } from 'react'
import { getContentInset } from '../../app/layout/contentInsets'
import { s } from '../../app/layout/sizes'
import { useRealDimensions } from '../../app/layout/windowDimensions'
import { ScreenNames } from '../../app/routes/screenNames'
import { BackAndShareRow } from '../../components/buttons/BackAndShareRow'
import { FadeIn } from '../../components/FadeIn'
import { View } from '../../focus/primitives'
import { buttonHandlersOf } from '../buttons/buttonHandlers'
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

/**
 * What isn't named here, such as `item`, `type` and `styling`, is gathered into `row` and passed
 * on to the parts of the head.
 */
type Props = DetailsRowProps & {
  shell: Pick<DetailsShellContext, 'channel' | 'actions' | 'progressStyle'>
  /** Lies over the poster. */
  fade: ReactNode
  /** Without it, the fade fills the box around the head. */
  fadeHeight?: number
  /**
   * Stands between the status line and the progress bar, inside the same side margins and the same
   * fade-in.
   */
  facts: ReactNode
  /**
   * Centres the logo, the status line and the description, and changes the spacing around them.
   */
  isCentred?: boolean
  /**
   * Leaves out the progress bar and the button row. The row with back and share stays.
   */
  isFromSocialSharing?: boolean
}

/** The share of the window that is left to the poster. */
const POSTER = 0.4

/**
 * The poster layer is taken out of the flow, so the texts are pushed down by a margin and not by
 * the picture's height. The layer also lets presses through, since it stretches across the head.
 * The logo and the facts fade in together, while the description and the buttons stand outside
 * that fade.
 */
export function PortraitHead({ shell, fade, fadeHeight, facts, isCentred, isFromSocialSharing, ...row }: Props) {
  const { channel, actions, progressStyle } = shell
  const { item, styling } = row
  // Used twice, as the top margin of the texts and as the lower limit of a short's cover, so the
  // two can't overlap by a change to one of them. In a window 800 high, the texts begin at 320.
  const contentTop = useRealDimensions().height * POSTER
  // A short gets its cover over the poster. It also decides the space at the foot before
  // `isCentred` is asked: 88 for a short, otherwise 6 when centred and 0 when not.
  const isShort = row.type === ScreenNames.Short
  // Given to the facts and the description, each in its own box. The poster and the button row
  // don't get it and so aren't narrowed by it here.
  const inset = { marginHorizontal: getContentInset('details') }
  // One value serves as `alignItems` for the logo and as `textAlign` for the description.
  // Undefined leaves both to their own defaults.
  const align = isCentred ? 'center' : undefined
  // Just the share handler is needed here; the button row further down gets `actions` itself.
  const { onPressShare } = buttonHandlersOf(actions, styling)
  return (
    <>
      <BackAndShareRow styling={styling} item={item} onPressBack={actions.handleBack} onPressShare={onPressShare} />
      {/* At their foot, poster and fade run out into the application's background. */}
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
