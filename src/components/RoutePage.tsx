import { s } from '../app/layout/sizes'
import { useTranslation } from '../app/texts/useTranslation'
import { View } from '../focus/primitives'
import { PlainText } from './texts/PlainText'

/** Stands in for a page that isn't built yet: it says which one it is. */
export function RoutePage({ name }: { name: string }) {
  const translate = useTranslation()
  return (
    <View testID={`route_${name}`} style={{ flexGrow: 1, alignItems: 'center', justifyContent: 'center', gap: s(4) }}>
      <PlainText size="text-4xl" bold>
        {name}
      </PlainText>
      <PlainText size="text-lg">{translate('no_content')}</PlainText>
    </View>
  )
}
