// Sizes of a podcast's card, whose height doesn't depend on its texts.
import { isPhone } from '../../../base/app/device/platform'
import { getFontSize } from '../../../base/app/layout/fontSize'
import { s } from '../../../base/app/layout/sizes'
import type { TileSizing } from '../../../base/app/layout/tileSizing'

const cardLineHeight = (sizeClass: string) => Math.round(getFontSize(sizeClass) * 1.45)

export function cardMeasures() {
  const controlSize = s(isPhone() ? 46 : 34)
  const iconClass = isPhone() ? 'text-2xl' : 'text-xl'
  const pillPadding = s(isPhone() ? 12 : 9)
  return {
    pad: s(12),
    /** Height of the header, and side length of its logo and of the icon buttons. */
    controlSize,
    iconClass,
    pillPadding,
    gapHeaderPoster: s(12),
    gapPosterText: s(8),
    titleHeight: cardLineHeight('text-lg'),
    gapTitleMeta: s(2),
    metaHeight: cardLineHeight('text-base'),
    gapTitleDesc: s(8),
    descLines: 3,
    descLineHeight: cardLineHeight('text-base'),
    gapTextButtons: s(12),
    buttonsHeight: Math.max(controlSize, 2 * pillPadding + Math.round(getFontSize(iconClass) * 1.2)),
  }
}

export function getInteractiveCardSizing(width: number): TileSizing {
  const card = cardMeasures()
  const imageWidth = width - 2 * card.pad
  const imageHeight = (imageWidth * 9) / 16
  const head = card.controlSize + card.gapHeaderPoster + imageHeight + card.gapPosterText
  const texts = card.titleHeight + card.gapTitleMeta + card.metaHeight + card.gapTitleDesc
  const foot = card.descLines * card.descLineHeight + card.gapTextButtons + card.buttonsHeight
  return {
    contentWidth: width,
    contentHeight: 2 * card.pad + head + texts + foot,
    imageWidth,
    imageHeight,
  }
}
