// Turns the operator's colours and the sizes of a guide into the CSS variables that grid.css uses.
import type { CSSProperties } from 'react'
import { getFontSize } from '../../../base/app/layout/fontSize'
import { s } from '../../../base/app/layout/sizes'
import { deviceStore } from '../../../base/app/stores/deviceStore'
import type { GuideStyling } from '../../../base/schemas/descriptor/guide'
import { isDark, withAlpha } from '../../../kit/styles/colors'
import { legibleColorOn, legibleColorOnTag } from '../../../kit/styles/contrast'
import { fontOf } from '../../../kit/styles/textStyle'
import { getStatusColor, getTagStyles } from '../../tiles/tags/styles'

/** The differences in appearance between the full and the compact guide. Sizes are in CSS pixels. */
export type GuideMeasures = {
  /** Approximate height of everything above the rows. */
  spaceAbove: number
  rowHeight: number
  channelWidth: number
  logoSize: number
  channelDisplay: 'numberWithImage' | 'imageWithNumber'
  titleSize: number
  ribbonSize: number
  ribbonText: (key: 'live' | 'replay') => string
  showTimeInCell: boolean
  /** Whether the channel column should have an opaque background. */
  hasOpaqueChannels?: boolean
}

export type GuideTheme = GuideMeasures & { variables: CSSProperties }

const WHITE = '#FFFFFF'
const BLUE = '#0A74E6'
const NAVY = '#174066'
const LIVE_BACKGROUND = '#FF0000'

type Colors = NonNullable<GuideStyling['tvguide']>

export function guideTheme(colors: Colors = {}, measures: GuideMeasures): GuideTheme {
  const { timeline, cell = {}, cellLive = {}, channelLine, marker } = colors
  const family = deviceStore.getState().fontFamily
  const line = Math.round(1.25 * measures.titleSize)
  // Without a second line of text, the title moves up to leave room for the ribbon.
  const textTop = (measures.rowHeight - line - (measures.showTimeInCell ? line : measures.ribbonSize)) / 2
  const lengths = {
    unit: s(1),
    timeline: s(40),
    line,
    // The cell's colour fades out over this width: 70 % of a 16:9 image as high as the row.
    fade: measures.rowHeight * (16 / 9) * 0.7,
    row: measures.rowHeight,
    channel: measures.channelWidth,
    logo: measures.logoSize,
    'title-size': measures.titleSize,
    'live-title-size': getFontSize('text-lg'),
    'time-size': getFontSize('text-base'),
    'ribbon-size': measures.ribbonSize,
    'ribbon-radius': getTagStyles().radius / 2,
  }
  const active = cell.activeColor || BLUE
  const title = cell.titleColor || WHITE
  const liveText = cellLive.color || WHITE
  const channelBackground = channelLine?.backgroundColor || NAVY
  const ribbons = {
    live: getStatusColor('live') || '#DC143C',
    replay: getStatusColor('replay') || '#4169e1',
  }
  const values = {
    font: fontOf(family).fontFamily,
    'bold-font': fontOf(family, 'bold').fontFamily,
    background: colors.backgroundColor || '#222222',
    'timeline-background': timeline?.backgroundColor || NAVY,
    'timeline-text': timeline?.color || WHITE,
    'channel-background': measures.hasOpaqueChannels ? opaque(channelBackground) : channelBackground,
    'channel-text': channelLine?.textColor || WHITE,
    marker: marker?.backgroundColor || BLUE,
    ...boxOf('cell', cell, '#091928', textTop),
    ...boxOf('live', cellLive, LIVE_BACKGROUND, textTop),
    'cell-title': title,
    'cell-time': cell.timeColor || WHITE,
    // The descriptor has no colour for the text of a focused cell, so the title's colour is used if it is legible.
    'focused-text': legibleColorOn(active, title),
    'live-tint': withAlpha(cellLive.activeColor || BLUE, 0.4),
    'live-text': liveText,
    'live-text-glow': isDark(liveText) ? glowOf(cellLive.backgroundColor || LIVE_BACKGROUND) : 'none',
    'live-ribbon': ribbons.live,
    'live-ribbon-text': legibleColorOnTag(ribbons.live, liveText),
    'replay-ribbon': ribbons.replay,
    'replay-ribbon-text': legibleColorOnTag(ribbons.replay, title),
    ...Object.fromEntries(Object.entries(lengths).map(([name, length]) => [name, `${length}px`])),
  }
  const variables = Object.fromEntries(Object.entries(values).map(([name, value]) => [`--guide-${name}`, value]))
  return { ...measures, variables }
}

/** A glow in the background colour keeps dark text legible where the text overlaps the programme's image. */
const glowOf = (background: string) =>
  Array(3)
    .fill(`0 0 ${s(3)}px ${opaque(background)}`)
    .join()

const opaque = (color: string) => (/^(#.{8}$|rgba)/.test(color) ? withAlpha(color, 1) : color)

function boxOf(name: string, box: NonNullable<Colors['cell' | 'cellLive']>, background: string, textTop: number) {
  const border = s(Number(box.borderWidth) || 1)
  return {
    [`${name}-background`]: box.backgroundColor || background,
    [`${name}-border`]: `${border}px solid ${box.borderColor || WHITE}`,
    [`${name}-padding`]: `${Math.max(0, textTop - border)}px ${s(5)}px 0 ${s(9)}px`,
    [`${name}-radius`]: `${s(Number(box.borderRadius))}px`,
    [`${name}-active`]: box.activeColor || BLUE,
  }
}
