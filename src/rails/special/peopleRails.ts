// What sets the rails of people apart from those of titles.
import { openContributorScreen, type Person } from '../../details/service/contributorScreens'
import type { RailDescriptor } from '../../schemas/descriptor/rail'
import { storeSearch } from '../press/getDetailsScreen'

/** A rail of cards has its title beside its list, not in it. */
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
