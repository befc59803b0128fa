// The person that a contributor's page is about, and the values that its layouts show.
import { useCallback, useState } from 'react'
import { useFocusEffect } from '../../../base/app/routes/page'
import { contentStore } from '../../../base/app/stores/contentStore'
import { mutedOnPageColor } from '../../../kit/styles/pageColors'
import {
  getContributorSubtitle,
  getContributorTestIdPrefix,
  type Person,
} from '../../../services/details/contributorScreens'
import { useContributorContent } from '../../../services/details/useContributorContent'
import { type DetailsStyling, titleColor } from '../rows/rowProps'

export type ContributorHero = { person: Person | null; source: string | null }

function openedHero(): ContributorHero {
  const { item, source } = contentStore.getState().contributorNav
  return { person: item, source }
}

/** The person that the page was opened for, written back to the navigation state when the page comes to the front. */
export function useContributorHero(): ContributorHero {
  const [hero] = useState(openedHero)
  useFocusEffect(
    useCallback(() => contentStore.getState().setContributorNav({ item: hero.person, source: hero.source }), [hero]),
  )
  return hero
}

export function useContributorHeroView({ person, source }: ContributorHero, styling: DetailsStyling) {
  const { personImage } = useContributorContent()
  const [hasFailed, setFailed] = useState(false)
  return {
    name: person?.name ?? '',
    subtitle: person?.role || getContributorSubtitle(source),
    idPrefix: getContributorTestIdPrefix(source),
    /** Artists have a play button. */
    isPlayable: source === 'artists',
    heroImage: (hasFailed && personImage) || person?.image || personImage || '',
    onImageError: () => setFailed(true),
    nameColor: titleColor(styling),
    roleColor: styling.texts?.subtext_color || mutedOnPageColor('#B9BEC6'),
  }
}

export type ContributorHeroView = ReturnType<typeof useContributorHeroView>
