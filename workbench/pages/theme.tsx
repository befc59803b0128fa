/*
 * Draws the text sizes, fonts, icons, focus styles and selected styles that the theme helpers
 * return, section by section. The arrays of names at the top drive the sections: each name is
 * passed to a style helper or component and the result is drawn beside its own label. The focus
 * samples go through one shared component, which can force a given kind of focus on top of the
 * theme's own. The one piece of state is a toggle that turns the gradient behind the page on and
 * off.
 */
import { faHeart } from '@fortawesome/free-regular-svg-icons/faHeart'
import { faPlay } from '@fortawesome/free-solid-svg-icons/faPlay'
import { faShuffle } from '@fortawesome/free-solid-svg-icons/faShuffle'
import { useState } from 'react'
import { getFontSize } from '../../src/base/app/layout/fontSize'
import { s } from '../../src/base/app/layout/sizes'
import { rectangleHistory, xmark } from '../../src/kit/components/icons/glyphs'
import { Icon } from '../../src/kit/components/icons/Icon'
import { Pressable } from '../../src/kit/components/Pressable'
import { ScreenWrapper } from '../../src/kit/components/ScreenWrapper'
import { Text } from '../../src/kit/components/texts/Text'
import { View } from '../../src/kit/focus/primitives'
import { ScrollView } from '../../src/kit/focus/scrolling/ScrollView'
import { getFocusStylesWithOverride } from '../../src/kit/styles/focusStyles'
import { supportedFonts } from '../../src/kit/styles/fonts'
import { getGlobalStyles } from '../../src/kit/styles/globalStyles'
import { Section } from '../Section'

/**
 * The label drops the first five characters, so each entry needs the "text-" prefix: "text-2xl" is
 * shown as "2xl".
 */
const sizes = ['text-xs', 'text-sm', 'text-base', 'text-lg', 'text-xl', 'text-2xl', 'text-3xl', 'text-4xl']
/**
 * These names and the kinds below double as focus keys on the same page, so a value must not occur
 * twice across the two lists, nor equal "design".
 */
const elements = ['Buttons', 'Menus', 'Navigators', 'Players', 'Dropdowns', 'Inputs', 'Rails', 'Grids']
const kinds = ['scale', 'scale_with_border', 'border', 'background', 'background_with_border']
const icons = [faPlay, faHeart, faShuffle, rectangleHistory, xmark]

/**
 * This is computed once at import, while the sizes inside the components are looked up again on
 * each render.
 */
const base = { fontSize: getFontSize('text-base') }
/**
 * Without the const assertion, "row" and "wrap" would widen to string and no longer fit the style
 * types. Spread it first where a gap of its own is wanted, as the sample does with its smaller
 * one.
 */
const row = { flexDirection: 'row', alignItems: 'center', flexWrap: 'wrap', gap: s(12) } as const

/**
 * A button that shows the focus style of one element. With a type it shows that kind of focus
 * instead, and the type also takes over as label and focus key, which lets the five kinds share
 * the name "Buttons" without clashing.
 */
function Sample({ name, type }: { name: string; type?: string }) {
  const { getPressable, getPressableText } = getGlobalStyles()
  const theme = getFocusStylesWithOverride(name)
  const { color, text_bold } = getPressableText('primary')
  const size = getFontSize('text-base')
  // The order of the spreads matters: the type replaces the theme's own, and the sample colours
  // replace just their four focus values, so whatever else the theme sets for focus remains.
  // Without a type the theme is passed on untouched.
  return (
    <Pressable
      animatorOptions={type ? { ...theme, type, focus: { ...theme.focus, ...sampleColors } } : theme}
      focusOptions={{ focusKey: type ?? name }}
      style={{ ...getPressable('primary'), ...row, gap: s(6), height: s(30), paddingHorizontal: s(14) }}
    >
      <Icon icon={faPlay} color={color} size={size} />
      <Text style={{ color, fontSize: size, fontWeight: text_bold ? 'bold' : 'normal' }}>{type ?? name}</Text>
    </Pressable>
  )
}

/**
 * Declared below the component that uses it, which works because it is read when a sample renders,
 * after the module has finished loading.
 */
const sampleColors = { borderColor: '#f2a65e', borderWidth: s(1.5), backgroundColor: '#3b4a70', textColor: '#ffffff' }

/** Texts, icons and focus styles of the theme. */
export default function Theme() {
  // While this is false the wrapper gets undefined as its design rather than an empty object.
  const [withDesign, setDesign] = useState(false)
  const { getSelected, getPressable } = getGlobalStyles()
  return (
    <ScreenWrapper
      style={{ flex: 1 }}
      design={withDesign ? { gradient_color1: '#17324a', gradient_color2: '#080c17' } : undefined}
    >
      <ScrollView style={{ flex: 1 }} contentContainerStyle={{ padding: s(36) }}>
        <View style={{ ...row, alignItems: 'baseline', marginBottom: s(14) }}>
          {sizes.map(size => (
            <Text key={size} testID={size} style={{ color: '#f6f1e7', fontSize: getFontSize(size) }}>
              {size.slice(5)} Ägypten
            </Text>
          ))}
        </View>
        <Section name="Fonts">
          {supportedFonts.map(fontFamily => (
            <span key={fontFamily} style={{ fontFamily, color: '#f6f1e7', fontSize: getFontSize('text-base') }}>
              {fontFamily} Éa
            </span>
          ))}
        </Section>
        <Section name="Icons">
          {icons.map(icon => (
            <Icon key={icon.iconName} icon={icon} color="#f6f1e7" size={getFontSize('text-2xl')} />
          ))}
        </Section>
        <Section name="Focus of each element">
          {elements.map(name => (
            <Sample key={name} name={name} />
          ))}
        </Section>
        <Section name="Kinds of focus">
          {kinds.map(type => (
            <Sample key={type} name="Buttons" type={type} />
          ))}
        </Section>
        <Section name="Selected">
          {['Menus', 'Navigators'].map(element => {
            // A missing border width counts as 0 and a missing bold flag gives normal weight. The
            // radius comes from the primary button, not from the selected style.
            const style = getSelected(element)
            return (
              <View
                key={element}
                style={{
                  backgroundColor: style.background_color,
                  borderBottomWidth: s(style.border_bottom_width ?? 0),
                  borderColor: style.border_bottom_color,
                  borderRadius: getPressable('primary').borderRadius,
                  padding: s(8),
                }}
              >
                <Text style={{ ...base, color: style.text_color, fontWeight: style.text_bold ? 'bold' : 'normal' }}>
                  {element}
                </Text>
              </View>
            )
          })}
          <Pressable
            testID="design"
            animatorOptions={getFocusStylesWithOverride('Buttons')}
            focusOptions={{ focusKey: 'design' }}
            onPress={() => setDesign(!withDesign)}
            style={{ ...getPressable('outlined'), padding: s(8) }}
          >
            <Text style={{ ...base, color: '#f6f1e7' }}>Background of the screen</Text>
          </Pressable>
        </Section>
      </ScrollView>
    </ScreenWrapper>
  )
}
