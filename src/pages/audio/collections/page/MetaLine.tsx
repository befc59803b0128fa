/*
 * Renders a single line of text in the colour and weight of the page's titles, and makes it
 * pressable if there is a link. The link for a collection's artist is built separately and may be
 * undefined. That result can be passed on unchecked, because the wrapper then returns the bare
 * text.
 */
import type { ReactNode } from 'react'
import { getFontSize } from '../../../../base/app/layout/fontSize'
import { a11yProps } from '../../../../base/app/testId'
import type { ContentItem } from '../../../../base/schemas/contentItem'
import { Text } from '../../../../kit/components/texts/Text'
import { FocusPressable } from '../../../../kit/focus/FocusPressable'
import { getFocusStylesWithOverride } from '../../../../kit/styles/focusStyles'
import { ON_PAGE_COLOR } from '../../../../kit/styles/pageColors'
import { isContributorScreenConfigured, openContributorScreen } from '../../../../services/details/contributorScreens'
import type { DetailsStyling } from '../../../details/rows/rowProps'
import { getAudioArtistLink } from '../rows/rowTexts'

type Props = {
  styling: DetailsStyling
  testID: string
  size?: string
  children: string
  link?: TextLink
}

type TextLink = { testID: string; accessibilityLabel: string; onPress: () => void }

/**
 * An empty colour in the styling counts as missing, because `||` is used and not `??`, and the
 * page's own colour applies.
 */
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

export function MaybeLink({ link, children }: { link: TextLink | undefined; children: ReactNode }) {
  // Without a link no pressable is added, so the text gives the focus no extra stop.
  if (!link) return children
  // A focused link has no background. The text colour for focused buttons might be invisible on the page, so the link
  // takes their background colour if there is one.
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

/** `label` is the link's accessible name. */
export function artistLink(collection: ContentItem, idPrefix: string, label: string): TextLink | undefined {
  const artist = getAudioArtistLink(collection)
  // The artist alone isn't enough: the source must also have a contributor screen, or the press
  // would have nowhere to go. The text is then shown without a link.
  if (!artist || !isContributorScreenConfigured(artist.source)) return undefined
  return {
    ...a11yProps([idPrefix, 'artist', 'button']),
    accessibilityLabel: label,
    onPress: () => openContributorScreen(artist.person, artist.source),
  }
}
