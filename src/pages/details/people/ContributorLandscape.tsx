import { faArrowLeft } from '@fortawesome/free-solid-svg-icons/faArrowLeft'
import { faPlay } from '@fortawesome/free-solid-svg-icons/faPlay'
import { faShuffle } from '@fortawesome/free-solid-svg-icons/faShuffle'
import { useContentLeftOffset } from '../../../base/app/layout/contentInsets'
import { useNavigationClearance } from '../../../base/app/layout/navigationClearance'
import { s } from '../../../base/app/layout/sizes'
import { useRealDimensions } from '../../../base/app/layout/windowDimensions'
import { Navigation } from '../../../base/app/routes/navigation'
import { a11yProps } from '../../../base/app/testId'
import { DetailsButton } from '../../../kit/components/buttons/DetailsButton'
import { GradientOverlay } from '../../../kit/components/gradients/GradientOverlay'
import { FocusGroup } from '../../../kit/focus/FocusGroup'
import { View } from '../../../kit/focus/primitives'
import { ScrollTarget } from '../../../kit/focus/scrolling/scrollHints'
import { ContributorBackdrop, type ContributorLayoutProps, ContributorNames, ContributorPhoto } from './heroComponents'
import { useArtistPlayback } from './useArtistPlayback'

// In design units. `RAIL_PEEK` is the height left for the rails on the first screenful.
const RAIL_PEEK = 84
const PHOTO_W = 150
const PHOTO_H = 200

export function ContributorLandscape({ view, styling, rails }: ContributorLayoutProps) {
  const { height } = useRealDimensions()
  const { top } = useNavigationClearance()
  const left = useContentLeftOffset()
  return (
    <>
      <View style={{ height: height - s(RAIL_PEEK) }}>
        <ContributorBackdrop view={view} />
        <GradientOverlay type="details-standard" />
        {/* These gradients meet at the lower edge of the backdrop. */}
        <GradientOverlay type="content-section" style={{ top: '60%', transform: 'rotate(180deg)' }} />
        <GradientOverlay type="content-section" style={{ top: '100%', height }} />
        <FocusGroup
          focusKey="contributor-hero-actions"
          nextFocusUp="top-menu"
          nextFocusLeft="side-menu"
          style={{
            flex: 1,
            flexDirection: 'row',
            alignItems: 'center',
            marginTop: top,
            marginLeft: left,
            marginRight: s(30),
          }}
        >
          <ContributorPhoto view={view} width={s(PHOTO_W)} height={s(PHOTO_H)} radius={12} />
          <View style={{ flex: 1, marginLeft: s(22), alignItems: 'flex-start' }}>
            <ContributorNames
              view={view}
              sizes={['text-4xl', 'text-lg']}
              style={{ maxWidth: '100%', marginBottom: s(16) }}
            />
            <ScrollTarget scrollTarget={0}>
              <View style={{ flexDirection: 'row' }}>
                {view.isPlayable && <ArtistButtons view={view} styling={styling} />}
                <DetailsButton
                  {...a11yProps([view.idPrefix, 'back', 'button'], 'back')}
                  variant="icon-secondary"
                  icon={faArrowLeft}
                  styling={styling}
                  hasPreferredFocus={!view.isPlayable}
                  onPress={Navigation.goBack}
                />
              </View>
            </ScrollTarget>
          </View>
        </FocusGroup>
      </View>
      {rails}
    </>
  )
}

function ArtistButtons({ view, styling }: Omit<ContributorLayoutProps, 'rails'>) {
  const { onPlay, onShuffle } = useArtistPlayback()
  return (
    <>
      <DetailsButton
        {...a11yProps([view.idPrefix, 'play', 'button'], 'play')}
        variant="primary"
        icon={faPlay}
        text="play"
        styling={styling}
        hasPreferredFocus
        onPress={onPlay}
      />
      <DetailsButton
        {...a11yProps([view.idPrefix, 'shuffle', 'button'], 'shuffle')}
        variant="icon-secondary"
        icon={faShuffle}
        styling={styling}
        onPress={onShuffle}
      />
    </>
  )
}
