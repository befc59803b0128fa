import dayjs from 'dayjs'
import localizedFormat from 'dayjs/plugin/localizedFormat'
import { filterAgeRatings } from '../../../base/app/items/ageRating'
import { getCorrectName } from '../../../base/app/items/itemNames'
import { displayItemNumber } from '../../../base/app/items/itemNumbers'
import { filterReleaseWindow } from '../../../base/app/items/releaseWindow'
import { ScreenNames } from '../../../base/app/routes/screenNames'
import { getTranslation } from '../../../base/app/texts/texts'
import type { ContentItem } from '../../../base/schemas/contentItem'

dayjs.extend(localizedFormat)

export type DropdownEntry = Parameters<typeof getCorrectName>[0] & {
  index?: number
  name?: string
  items?: readonly ContentItem[]
}

/** `value` is the label of the selected entry. */
type Kind<Type, Entry, Value> = {
  type: Type
  dataIn: readonly Entry[]
  value?: string
  setSelection: (value: Value, index: number) => void
}

export type DropdownData =
  | Kind<'Categories' | 'Screens', { name: string; value?: string }, string>
  | Kind<'Seasons', { number?: number | string | null }, number>
  | Kind<'Dates', { date: string }, string>
  | Kind<'Genres', string, string>
  | {
      type: 'Menu'
      dataIn: readonly DropdownEntry[]
      value?: DropdownEntry
      setSelection: (index: number, entry: DropdownEntry) => void
    }

export type Choice = { name?: string; label: string; isChosen: boolean; choose: () => void }

/** `showCounters` adds the number of items, which some screens show anyway. */
type MenuLabels = { screen: string; showCounters?: boolean }

export function choicesOf(list: DropdownData, labels: MenuLabels): Choice[] {
  if (list.type === 'Menu') {
    return list.dataIn.map((entry, index) => ({
      name: entry.name,
      label: menuLabel(entry, labels),
      isChosen: entry.index !== undefined && entry.index === list.value?.index,
      choose: () => list.setSelection(index, entry),
    }))
  }
  const choice = (name: string, choose: () => void): Choice => ({
    name,
    label: name,
    isChosen: name === list.value,
    choose,
  })
  switch (list.type) {
    case 'Categories':
    case 'Screens':
      return list.dataIn.map(({ name, value }, index) => choice(name, () => list.setSelection(value ?? name, index)))
    case 'Seasons':
      return list.dataIn.map(({ number }, index) =>
        choice(`${getTranslation('season')} ${displayItemNumber(number, index)}`, () =>
          list.setSelection(index, index),
        ),
      )
    case 'Dates':
      return list.dataIn.map(({ date }, index) =>
        choice(dayjs(date).format('ll'), () => list.setSelection(date, index)),
      )
    case 'Genres':
      return list.dataIn.map((genre, index) => choice(genre, () => list.setSelection(genre, index)))
  }
}

/** The label of the closed dropdown. */
export function chosenLabel(list: DropdownData, labels: MenuLabels): string {
  if (list.type === 'Menu') return list.value ? menuLabel(list.value, labels) : ''
  return list.value ?? ''
}

const COUNTED_SCREENS: readonly string[] = [
  ScreenNames.Games,
  ScreenNames.Shorts,
  ScreenNames.Feeds,
  ScreenNames.Audiobooks,
]

function menuLabel(entry: DropdownEntry, { screen, showCounters }: MenuLabels): string {
  const name = getMenuItemDisplayName(screen, entry)
  if (!showCounters && !COUNTED_SCREENS.includes(screen)) return name
  return `${name} (${filterReleaseWindow(filterAgeRatings(entry.items)).length})`
}

/** Seasons and the kinds of playlists have a single name, while categories may have translations. */
export const getMenuItemDisplayName = (screen: string, entry: DropdownEntry): string =>
  screen === ScreenNames.Seasons || screen === ScreenNames.My_Playlists ? (entry.name ?? '') : getCorrectName(entry)
