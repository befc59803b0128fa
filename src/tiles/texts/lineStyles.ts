/*
 * Turns the text settings of a rail into ready styles for the three levels of text and the
 * progress bar. The settings go through measured first, then line builds each text style from a
 * size, a colour and a bold flag. The measured settings are returned too, so callers can see which
 * levels to show.
 */
import { getFontSize } from '../../app/layout/fontSize'
import type { StyleRecord } from '../../focus/primitives'
import type { RailDescriptor } from '../../schemas/descriptor/rail'
import { measured } from '../../styles/measures'
import { ON_PAGE } from '../../styles/pageColors'
import { remembered } from '../../styles/remembered'
import { lineGap } from '../../styles/tileMeasures'

/**
 * The || also replaces an empty colour by ON_PAGE, which ?? would let through.
 */
const line = (size: string, color: string | undefined, bold: boolean | undefined): StyleRecord => ({
  color: color || ON_PAGE,
  fontSize: getFontSize(size),
  fontWeight: bold ? 'bold' : 'normal',
})

/** Which levels of text the tiles of an element show, and how. */
export const lineStyles = remembered((stored: RailDescriptor['texts']) => {
  const texts = measured(stored ?? {})
  // The gap sits above each part but the title, so a part that is left out takes its gap with it.
  const below = { marginTop: lineGap() }
  return {
    texts,
    title: line('text-base', texts.title_color, texts.title_bold),
    subtext: { ...line('text-sm', texts.subtext_color, texts.subtext_bold), ...below },
    subsubtext: { ...line('text-xs', texts.subtext_color, texts.subsubtext_bold), ...below },
    progress: below,
  }
})
