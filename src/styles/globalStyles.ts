// The look of controls, from the operator's component library and theme. Without a record there are fixed defaults.
import { s } from '../app/layout/sizes'
import { appStore } from '../app/stores/appStore'
import type { AppDescriptor, ThemeDescriptor } from '../schemas/descriptor'
import { type NumericMeasures, parseMeasures } from './measures'
import { memoized } from './memoized'

type Library = NonNullable<AppDescriptor['components']>
type Stored<List extends keyof Library> = NonNullable<Library[List]> extends readonly (infer Entry)[] ? Entry : never

/** Widths and radii of these are design units: whoever draws them scales them. */
export type KeyboardStyle = NumericMeasures<Stored<'keyboards'>>
export type InputStyle = NumericMeasures<Stored<'inputs'>>
export type SwitchStyle = NumericMeasures<Stored<'switches'>>
export type ModalStyle = NumericMeasures<Stored<'modals'>>
/** Its `border_width` is scaled. */
export type DropdownStyle = NumericMeasures<Stored<'dropdowns'>>

export type BoxStyle = { backgroundColor: string; borderColor: string; borderRadius: number; borderWidth: number }
export type ButtonTextStyle = { color?: string; text_bold: boolean }
type BannerStyle = Partial<BoxStyle> & { color?: string; borderRadius: number; borderWidth: number }

type SelectedBlock = NumericMeasures<NonNullable<NonNullable<ThemeDescriptor['selected']>['menus']>>
type SelectedStyle = SelectedBlock & { text_color: string }

const application = () => appStore.getState().application

const byId = <Entry extends { _id?: string }>(list: readonly Entry[] | undefined, id: string | undefined) =>
  list?.find(entry => entry._id === id)

const noButton = { components: { button: { _id: '' } } }
const noName = { _id: '', name: '' }
const noBox = { background_color: '#000000', border_radius: 0, border_width: 0, border_color: '#000000' }

const NO_KEYBOARD: KeyboardStyle = { ...noName, background_color: '#333333', ...noButton }
const NO_DROPDOWN: DropdownStyle = { ...noName, ...noBox, ...noButton }
const NO_INPUT: InputStyle = {
  ...noName,
  ...noBox,
  text_color: '#ffffff',
  text_bold: false,
  placeholder_color: '#999999',
  icon_color: '#ffffff',
  ...noButton,
}
const NO_SWITCH: SwitchStyle = {
  ...noName,
  background_color: '#000000',
  toggle_color: '#444444',
  selected_color: '#999999',
  text_color: '#ffffff',
  text_bold: false,
  ...noButton,
}
const NO_MODAL: ModalStyle = {
  ...noName,
  ...noBox,
  header_color: '#999999',
  title_color: '#ffffff',
  title_bold: false,
  subtext_color: '#ffffff',
  subtext_bold: false,
  ...noButton,
}
const NO_PRESSABLE: BoxStyle = {
  backgroundColor: '#000000',
  borderColor: '#000000',
  borderRadius: 2,
  borderWidth: 0,
}
const NO_PRESSABLE_TEXT: ButtonTextStyle = { color: '#ffffff', text_bold: false }
const NO_BANNER: BannerStyle = {
  backgroundColor: '#000000',
  borderColor: '#000000',
  color: '#ffffff',
  borderRadius: 0,
  borderWidth: 0,
}
const NO_SELECTED: SelectedStyle = { text_color: '#ffffff' }
const NOT_SELECTABLE: SelectedStyle = {
  element: '',
  background_color: '#999999',
  text_color: '#ffffff',
  text_bold: false,
  border_bottom_width: 0,
  border_bottom_color: '#000000',
}

const dropdownStyle = memoized((stored: Stored<'dropdowns'>): DropdownStyle => {
  const dropdown = parseMeasures(stored)
  return { ...dropdown, border_width: s(dropdown.border_width ?? 0) }
})

const boxStyle = memoized((stored: Stored<'buttons'>): BoxStyle => {
  const button = parseMeasures(stored)
  return {
    backgroundColor: button.background_color || 'transparent',
    borderColor: button.border_color || 'transparent',
    borderRadius: button.border_radius ?? 2,
    borderWidth: s(button.border_width ?? 0),
  }
})

const buttonTextStyle = memoized((stored: Stored<'buttons'>): ButtonTextStyle => {
  const { text_color, text_bold = false } = parseMeasures(stored)
  return { color: text_color === '' ? '#ffffff' : text_color, text_bold }
})

const bannerStyle = memoized((stored: NonNullable<ThemeDescriptor['messages']>): BannerStyle => {
  const banner = parseMeasures(stored)
  return {
    backgroundColor: banner.background_color,
    borderColor: banner.border_color,
    color: banner.font_color,
    borderRadius: banner.border_radius ?? 0,
    borderWidth: s(banner.border_width ?? 0),
  }
})

const selectedStyle = memoized((stored: NonNullable<NonNullable<ThemeDescriptor['selected']>['menus']>) => {
  const selected = parseMeasures(stored)
  return { ...selected, text_color: selected.text_color || '#ffffff' }
})

const styleOf = <Stored, Style>(stored: Stored | undefined, style: (stored: Stored) => Style, missing: Style) =>
  stored ? style(stored) : missing

const globalStyles = {
  getKeyboard: (id?: string) => styleOf(byId(application().components?.keyboards, id), parseMeasures, NO_KEYBOARD),
  getDropdown: (id?: string) => styleOf(byId(application().components?.dropdowns, id), dropdownStyle, NO_DROPDOWN),
  getInput: (id?: string) => styleOf(byId(application().components?.inputs, id), parseMeasures, NO_INPUT),
  getSwitch: (id?: string) => styleOf(byId(application().components?.switches, id), parseMeasures, NO_SWITCH),
  getModal: (id?: string) => styleOf(byId(application().components?.modals, id), parseMeasures, NO_MODAL),
  /** The box of a button component. */
  getPressable: (id?: string) => styleOf(byId(application().components?.buttons, id), boxStyle, NO_PRESSABLE),
  getPressableText: (id?: string) =>
    styleOf(byId(application().components?.buttons, id), buttonTextStyle, NO_PRESSABLE_TEXT),
  getMessage: () => styleOf(application().theme?.messages, bannerStyle, NO_BANNER),
  getAds: () => styleOf(application().theme?.ads, bannerStyle, NO_BANNER),
  /** How the chosen entry of "Menus" or "Navigators" looks. */
  getSelected: (element: string): SelectedStyle => {
    const selected = application().theme?.selected
    if (element === 'Menus') return styleOf(selected?.menus, selectedStyle, NO_SELECTED)
    if (element === 'Navigators') return styleOf(selected?.navigators, selectedStyle, NO_SELECTED)
    return NOT_SELECTABLE
  },
}

/** The getters read the descriptor of the moment; the same record gives the same style. */
export const getGlobalStyles = () => globalStyles
export const useGlobalStyles = getGlobalStyles
