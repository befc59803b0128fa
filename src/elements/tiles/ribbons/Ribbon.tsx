import { serviceTimeSeconds } from '../../../base/app/clocks/serviceClock'
import { customerCountry } from '../../../base/app/items/ageRating'
import type { RailTypeInternal } from '../../../base/app/items/railTypes'
import { getFontSize } from '../../../base/app/layout/fontSize'
import { s } from '../../../base/app/layout/sizes'
import type { TileSizing } from '../../../base/app/layout/tileSizing'
import { appStore } from '../../../base/app/stores/appStore'
import { findByLanguageOrFirst } from '../../../base/app/texts/findByLanguage'
import { calculateTileBasedSize } from '../../../kit/components/badges/badgeSize'
import { Text } from '../../../kit/components/texts/Text'
import { type StyleRecord, View } from '../../../kit/focus/primitives'
import { tagColors } from '../tags/styles'
import { chooseItemRibbon, isUpsellRibbonItem, type RibbonedItem, ribbonText } from './ribbonChoice'

type Props = { item: RibbonedItem; sizing: TileSizing; listType?: RailTypeInternal }

/** A label on a tile's image. */
export function Ribbon({ item, sizing, listType }: Props) {
  const ribbon = itemRibbon(item) ?? upsellRibbon(item)
  if (!ribbon) return null
  const { name, align, box, label, text } = ribbon
  const padding = s(calculateTileBasedSize({ sizing, listType }, 1, 3))
  return (
    <View
      testID={`views_${name}_view_container`}
      style={{
        ...cornerStyle(align),
        ...tagColors(box.backgroundColor),
        ...box,
        position: 'absolute',
        maxWidth: 0.9 * sizing.contentWidth,
        padding,
      }}
    >
      <Text testID={`views_${name}_text_label`} style={{ ...label, fontSize: getFontSize('text-xxs') }}>
        {text}
      </Text>
    </View>
  )
}

type Resolved = { name: string; align?: string; box: StyleRecord; label: StyleRecord; text: string }

const colorOf = (text: string | undefined, missing = 'transparent') => text?.trim() || missing

function itemRibbon(item: RibbonedItem): Resolved | undefined {
  const ribbon = chooseItemRibbon(item, serviceTimeSeconds(), customerCountry())
  const text = ribbonText(ribbon?.texts, appStore.getState().selectedLanguage)
  if (!ribbon || !text) return undefined
  return {
    name: 'ribbon',
    box: {
      backgroundColor: colorOf(ribbon.background_color),
      borderColor: colorOf(ribbon.border_color),
      borderRadius: s(Number(ribbon.border_radius)),
      borderWidth: Number(ribbon.border_width) || 0,
    },
    label: { color: colorOf(ribbon.text_color), fontWeight: ribbon.text_bold ? 'bold' : 'normal' },
    text,
  }
}

function upsellRibbon(item: RibbonedItem): Resolved | undefined {
  const { application, selectedLanguage } = appStore.getState()
  const ribbon = application.theme?.upsell_ribbon
  const text = findByLanguageOrFirst(ribbon?.title, selectedLanguage)?.title
  if (!ribbon || !text || !isUpsellRibbonItem(item)) return undefined
  return {
    name: 'upsell_ribbon',
    align: ribbon.align,
    box: { backgroundColor: colorOf(ribbon.background_color), borderRadius: s(Number(ribbon.border_radius)) },
    label: { color: colorOf(ribbon.title_color, '#FFFFFF') },
    text,
  }
}

function cornerStyle(align: string | undefined): StyleRecord {
  const [, edge = 'Top', side = 'Right'] = /^(Top|Bottom) (Left|Right|Center)$/.exec(align || 'Top Left') ?? []
  const gap = s(4.5)
  return { [edge.toLowerCase()]: gap, ...(side === 'Center' ? { alignSelf: 'center' } : { [side.toLowerCase()]: gap }) }
}
