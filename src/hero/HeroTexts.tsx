import { findTranslation } from '../app/items/itemNames'
import { getFontSize } from '../app/layout/fontSize'
import { s } from '../app/layout/sizes'
import { Text } from '../components/Text'
import type { ListedItem } from '../content/catalogue/contentLists'

type Texts = { title_color?: string; subtext_color?: string }

export function HeroTexts({ item, texts }: { item: ListedItem; texts: Texts | undefined }) {
  const description = 'translations' in item ? findTranslation(item.translations) : undefined
  return (
    <>
      <Text
        numberOfLines={2}
        style={{ color: texts?.title_color || '#ffffff', fontSize: getFontSize('text-4xl'), fontWeight: 'bold' }}
      >
        {item.name}
      </Text>
      {description && (
        <Text
          numberOfLines={3}
          style={{
            color: texts?.subtext_color || '#ffffff',
            fontSize: getFontSize('text-lg'),
            lineHeight: getFontSize('text-lg') * 1.45,
            marginTop: s(8),
          }}
        >
          {description}
        </Text>
      )}
    </>
  )
}
