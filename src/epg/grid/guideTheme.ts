// The look of the grid: the operator's colours and a guide's measures, as the variables that grid.css reads.
import type { CSSProperties } from 'react'
import { getFontSize } from '../../app/layout/fontSize'
import { s } from '../../app/layout/sizes'
import { deviceStore } from '../../app/stores/deviceStore'
import type { GuideStyling } from '../../schemas/descriptor/guide'
import { isDark, withAlpha } from '../../styles/colors'
import { legibleOn, legibleOnTag } from '../../styles/contrast'
import { fontOf } from '../../styles/textStyle'
import { getStatusColor, getTagStyles } from '../../tiles/tags/tagStyles'

/** What differs from one guide to the other. Sizes are layout units. */
export type GuideMeasures = {
  /** About how much of the window is taken above the rows: no more of them are drawn at first than fit in. */
  spaceAbove: number
  rowHeight: number
  channelWidth: number
  logoSize: number
  channelDisplay: 'numberWithImage' | 'imageWithNumber'
  titleSize: number
  ribbonSize: number
  ribbonText: (key: 'live' | 'replay') => string
  showTimeInCell: boolean
  /** The channels' ground hides what lies behind it, also where the operator's colour is translucent. */
  hasOpaqueChannels?: boolean
}

export type GuideTheme = GuideMeasures & { variables: CSSProperties }

const WHITE = '#FFFFFF'
const BLUE = '#0A74E6'
const NAVY = '#174066'
const LIVE_GROUND = '#FF0000'

type Colors = NonNullable<GuideStyling['tvguide']>

export function guideTheme(colors: Colors = {}, measures: GuideMeasures): GuideTheme {
  const { timeline, cell = {}, cellLive = {}, channelLine, marker } = colors
  const family = deviceStore.getState().fontFamily
  const line = Math.round(1.25 * measures.titleSize)
  // In a low row the one line leaves the ribbon its corner.
  const textTop = (measures.rowHeight - line - (measures.showTimeInCell ? line : measures.ribbonSize)) / 2
  const lengths = {
    unit: s(1),
    timeline: s(40),
    line,
    // A picture is as high as its row, and hidden for the first 30 % of its width.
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
  const channelGround = channelLine?.backgroundColor || NAVY
  const ribbons = {
    live: getStatusColor('live') || '#DC143C',
    replay: getStatusColor('replay') || '#4169e1',
  }
  const values = {
    font: fontOf(family).fontFamily,
    'bold-font': fontOf(family, 'bold').fontFamily,
    ground: colors.backgroundColor || '#222222',
    'timeline-ground': timeline?.backgroundColor || NAVY,
    'timeline-text': timeline?.color || WHITE,
    'channel-ground': measures.hasOpaqueChannels ? opaque(channelGround) : channelGround,
    'channel-text': channelLine?.textColor || WHITE,
    marker: marker?.backgroundColor || BLUE,
    ...boxOf('cell', cell, '#091928', textTop),
    ...boxOf('live', cellLive, LIVE_GROUND, textTop),
    'cell-title': title,
    'cell-time': cell.timeColor || WHITE,
    // The descriptor has no colour for the text of a focused cell.
    'focused-text': legibleOn(active, title),
    'live-tint': withAlpha(cellLive.activeColor || BLUE, 0.4),
    'live-text': liveText,
    'live-halo': isDark(liveText) ? haloOf(cellLive.backgroundColor || LIVE_GROUND) : 'none',
    'live-ribbon': ribbons.live,
    'live-ribbon-text': legibleOnTag(ribbons.live, liveText),
    'replay-ribbon': ribbons.replay,
    'replay-ribbon-text': legibleOnTag(ribbons.replay, title),
    ...Object.fromEntries(Object.entries(lengths).map(([name, length]) => [name, `${length}px`])),
  }
  const variables = Object.fromEntries(Object.entries(values).map(([name, value]) => [`--guide-${name}`, value]))
  return { ...measures, variables }
}

/** The title of a short programme reaches into its picture, which is dark. */
const haloOf = (ground: string) =>
  Array(3)
    .fill(`0 0 ${s(3)}px ${opaque(ground)}`)
    .join()

const opaque = (color: string) => (/^(#.{8}$|rgba)/.test(color) ? withAlpha(color, 1) : color)

function boxOf(name: string, box: NonNullable<Colors['cell' | 'cellLive']>, ground: string, textTop: number) {
  const border = s(Number(box.borderWidth) || 1)
  return {
    [`${name}-ground`]: box.backgroundColor || ground,
    [`${name}-border`]: `${border}px solid ${box.borderColor || WHITE}`,
    [`${name}-padding`]: `${Math.max(0, textTop - border)}px ${s(5)}px 0 ${s(9)}px`,
    [`${name}-radius`]: `${s(Number(box.borderRadius))}px`,
    [`${name}-active`]: box.activeColor || BLUE,
  }
}
