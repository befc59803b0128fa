// Styling and press handler of rails that show people.

import type { RailDescriptor } from '../../../base/schemas/descriptor/rail'
import { openContributorScreen, type Person } from '../../../services/details/contributorScreens'
import { storeSearch } from '../press/openItem'

/** Adds the type to `list` and, for contributor cards, the title, which their descriptor has outside of `list`. */
export function peopleStyling(railType: string, styling: RailDescriptor): RailDescriptor {
  const { name, placement, content } = styling
  const header = railType === 'ContributorCard' && {
    show_title: placement?.show_title,
    ...(name && { title: [{ language: '', title: name }] }),
  }
  return { ...styling, content: { ...content, list: { ...content?.list, ...header, type: 'Actors' } } }
}

export function pressPerson(person: Person, railType: string, styling: RailDescriptor): void {
  storeSearch(styling)
  openContributorScreen(person, railType === 'Actor' ? 'actors' : styling.source)
}
