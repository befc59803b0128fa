// Styles of controls, from the operator's component library and theme. A control without a record there has a fixed
// default style.
import { s } from '../../base/app/layout/sizes'
import { appStore } from '../../base/app/stores/appStore'
import type { AppDescriptor, ThemeDescriptor } from '../../base/schemas/descriptor'
import { type NumericMeasures, parseMeasures } from './measures'
import { memoized } from './memoized'

type Library = NonNullable<AppDescriptor['components']>
type Stored<List extends keyof Library> = NonNullable<Library[List]> extends readonly (infer Entry)[] ? Entry : never

/** Widths and radii in these styles aren't scaled to the layout. */
export type KeyboardStyle = NumericMeasures<Stored<'keyboards'>>
export type InputStyle = NumericMeasures<Stored<'inputs'>>
export type SwitchStyle = NumericMeasures<Stored<'switches'>>
export type ModalStyle = NumericMeasures<Stored<'modals'>>
/** Unlike in the styles above, `border_width` is already scaled. */
export type DropdownStyle = NumericMeasures<Stored<'dropdowns'>>

export type BoxStyle = { backgroundColor: string; borderColor: string; borderRadius: number; borderWidth: number }
export type ButtonTextStyle = { color?: string; text_bold: boolean }
type BannerStyle = Partial<BoxStyle> & { color?: string; borderRadius: number; borderWidth: number }

type SelectedBlock = NumericMeasures<NonNullable<NonNullable<ThemeDescriptor['selected']>['menus']>>
type SelectedStyle = SelectedBlock & { text_color: string }

const application = () => appStore.getState().application

/** The entry without an `_id` is for all controls that refer to none. */
const byId = <Entry extends { _id?: string }>(list: readonly Entry[] | undefined, id: string | undefined) =>
  list?.find(entry => entry._id === id)

const noButton = { components: { button: { _id: '' } } }
const noName = { _id: '', name: '' }
const noBox = { background_color: '#000000', border_radius: 0, border_width: 0, border_color: '#000000' }

const DEFAULT_KEYBOARD: KeyboardStyle = { ...noName, background_color: '#333333', ...noButton }
const DEFAULT_DROPDOWN: DropdownStyle = { ...noName, ...noBox, ...noButton }
const DEFAULT_INPUT: InputStyle = {
  ...noName,
  ...noBox,
  text_color: '#ffffff',
  text_bold: false,
  placeholder_color: '#999999',
  icon_color: '#ffffff',
  ...noButton,
}
const DEFAULT_SWITCH: SwitchStyle = {
  ...noName,
  background_color: '#000000',
  toggle_color: '#444444',
  selected_color: '#999999',
  text_color: '#ffffff',
  text_bold: false,
  ...noButton,
}
const DEFAULT_MODAL: ModalStyle = {
  ...noName,
  ...noBox,
  header_color: '#999999',
  title_color: '#ffffff',
  title_bold: false,
  subtext_color: '#ffffff',
  subtext_bold: false,
  ...noButton,
}
const DEFAULT_PRESSABLE: BoxStyle = {
  backgroundColor: '#000000',
  borderColor: '#000000',
  borderRadius: 2,
  borderWidth: 0,
}
const DEFAULT_PRESSABLE_TEXT: ButtonTextStyle = { color: '#ffffff', text_bold: false }
const DEFAULT_BANNER: BannerStyle = {
  backgroundColor: '#000000',
  borderColor: '#000000',
  color: '#ffffff',
  borderRadius: 0,
  borderWidth: 0,
}
const DEFAULT_SELECTED: SelectedStyle = { text_color: '#ffffff' }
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

const styleOf = <Stored, Style>(stored: Stored | undefined, style: (stored: Stored) => Style, defaultStyle: Style) =>
  stored ? style(stored) : defaultStyle

const globalStyles = {
  getKeyboard: (id?: string) => styleOf(byId(application().components?.keyboards, id), parseMeasures, DEFAULT_KEYBOARD),
  getDropdown: (id?: string) => styleOf(byId(application().components?.dropdowns, id), dropdownStyle, DEFAULT_DROPDOWN),
  getInput: (id?: string) => styleOf(byId(application().components?.inputs, id), parseMeasures, DEFAULT_INPUT),
  getSwitch: (id?: string) => styleOf(byId(application().components?.switches, id), parseMeasures, DEFAULT_SWITCH),
  getModal: (id?: string) => styleOf(byId(application().components?.modals, id), parseMeasures, DEFAULT_MODAL),
  /** The box of a button component. */
  getPressable: (id?: string) => styleOf(byId(application().components?.buttons, id), boxStyle, DEFAULT_PRESSABLE),
  getPressableText: (id?: string) =>
    styleOf(byId(application().components?.buttons, id), buttonTextStyle, DEFAULT_PRESSABLE_TEXT),
  getMessage: () => styleOf(application().theme?.messages, bannerStyle, DEFAULT_BANNER),
  getAds: () => styleOf(application().theme?.ads, bannerStyle, DEFAULT_BANNER),
  /** The theme's style for selected entries: its block "Menus" or "Navigators". */
  getSelected: (element: string): SelectedStyle => {
    const selected = application().theme?.selected
    if (element === 'Menus') return styleOf(selected?.menus, selectedStyle, DEFAULT_SELECTED)
    if (element === 'Navigators') return styleOf(selected?.navigators, selectedStyle, DEFAULT_SELECTED)
    return NOT_SELECTABLE
  },
}

/** The getters read the current descriptor. */
export const getGlobalStyles = () => globalStyles
export const useGlobalStyles = getGlobalStyles
