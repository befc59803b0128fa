import type { ReactNode } from 'react'
import { getFontSize } from '../../../app/layout/fontSize'
import { a11yProps } from '../../../app/testId'
import { Text } from '../../../components/texts/Text'
import type { DetailsStyling } from '../../../details/rows/rowProps'
import { isContributorScreenConfigured, openContributorScreen } from '../../../details/service/contributorScreens'
import { FocusPressable } from '../../../focus/FocusPressable'
import type { ContentItem } from '../../../schemas/contentItem'
import { getFocusStylesWithOverride } from '../../../styles/focusStyles'
import { ON_PAGE_COLOR } from '../../../styles/pageColors'
import { getAudioArtistLink } from '../rows/rowTexts'

type Props = {
  styling: DetailsStyling
  testID: string
  size?: string
  children: string
  /** Makes it lead somewhere. */
  link?: TextLink
}

type TextLink = { testID: string; accessibilityLabel: string; onPress: () => void }

/** What is known of a collection, in one line above its rows. */
export function MetaLine({ styling: { texts }, testID, size = 'text-sm', children, link }: Props) {
  return (
    <MaybeLink link={link}>
      <Text
        testID={testID}
        numberOfLines={1}
        style={{
          color: texts?.title_color || ON_PAGE_COLOR,
          fontSize: getFontSize(size),
          fontWeight: texts?.title_bold ? 'bold' : 'normal',
        }}
      >
        {children}
      </Text>
    </MaybeLink>
  )
}

/** A text that stands on the page itself, and leads somewhere if there is a `link`. */
export function MaybeLink({ link, children }: { link: TextLink | undefined; children: ReactNode }) {
  if (!link) return children
  // In the colour for texts on the focused ground it might not be seen here.
  const { backgroundColor, textColor } = getFocusStylesWithOverride('Buttons').focus
  return (
    <FocusPressable
      {...link}
      focusOptions={{ animator: { type: 'text', textColor: backgroundColor || textColor } }}
      style={{ maxWidth: '100%' }}
    >
      {children}
    </FocusPressable>
  )
}

/** To the page of whoever a collection is by, where there is one. `label` says what the link reads. */
export function artistLink(collection: ContentItem, idPrefix: string, label: string): TextLink | undefined {
  const artist = getAudioArtistLink(collection)
  if (!artist || !isContributorScreenConfigured(artist.source)) return undefined
  return {
    ...a11yProps([idPrefix, 'artist', 'button']),
    accessibilityLabel: label,
    onPress: () => openContributorScreen(artist.person, artist.source),
  }
}
