import { s } from '../app/sizes'
import { useAppStore } from '../app/stores/appStore'
import { getTranslation } from '../app/texts'
import { PlainText } from '../components/PlainText'
import { View } from '../focus/primitives'

// Stands in for a screen that isn't built yet: the route's name over two interface texts.
export function RoutePage({ name }: { name: string }) {
  const theme = useAppStore(state => state.application.theme)
  useAppStore(state => state.selectedLanguage)
  const top = theme?.app?.background_color1 ?? '#000000'
  const bottom = theme?.app?.background_color2 ?? top
  const accent = theme?.progresses?.progress ?? '#ffffff'
  return (
    <View
      testID={`route_${name}`}
      style={{
        flex: 1,
        alignItems: 'center',
        justifyContent: 'center',
        gap: s(10),
        padding: s(40),
        backgroundColor: top,
        backgroundImage: `linear-gradient(${top}, ${bottom})`,
      }}
    >
      <PlainText size="text-lg" color={accent} bold>
        {getTranslation('selected_language')}
      </PlainText>
      <PlainText size="text-6xl" bold>
        {name}
      </PlainText>
      <View style={{ width: s(48), height: s(2), marginVertical: s(6), backgroundColor: accent }} />
      <View style={{ maxWidth: s(420), opacity: 0.7 }}>
        <PlainText size="text-base">{getTranslation('pwa_samsung')}</PlainText>
      </View>
    </View>
  )
}
