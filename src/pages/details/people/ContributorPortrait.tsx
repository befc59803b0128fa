import { faArrowLeft } from '@fortawesome/free-solid-svg-icons/faArrowLeft'
import { faPlay } from '@fortawesome/free-solid-svg-icons/faPlay'
import { faShuffle } from '@fortawesome/free-solid-svg-icons/faShuffle'
import { useState } from 'react'
import { useNavigationClearance } from '../../../base/app/layout/navigationClearance'
import { s } from '../../../base/app/layout/sizes'
import { useRealDimensions } from '../../../base/app/layout/windowDimensions'
import { getClientColors } from '../../../base/app/operator/clientColors'
import { Navigation } from '../../../base/app/routes/navigation'
import { a11yProps } from '../../../base/app/testId'
import { DetailsActionButton } from '../../../kit/components/buttons/DetailsActionButton'
import { GradientOverlay } from '../../../kit/components/gradients/GradientOverlay'
import { View } from '../../../kit/focus/primitives'
import { hexToRgba } from '../../../kit/styles/colors'
import { ContributorBackdrop, type ContributorLayoutProps, ContributorNames, ContributorPhoto } from './heroComponents'
import { useArtistPlayback } from './useArtistPlayback'

// In design units.
const PHOTO_H = 340
const MARGIN = 16
const SCRIM = 150

export function ContributorPortrait({ view, styling, rails }: ContributorLayoutProps) {
  const { width } = useRealDimensions()
  const { top, left } = useNavigationClearance()
  const [{ hero }] = useState(getClientColors)
  const scrim = `linear-gradient(${hexToRgba(hero, 0)}, ${hexToRgba(hero, 0.9)})`
  return (
    <>
      <View>
        <ContributorBackdrop view={view} />
        <GradientOverlay type="hero-sleek" />
        <View style={{ paddingTop: top + s(MARGIN), paddingBottom: s(MARGIN), paddingLeft: left + s(MARGIN) }}>
          <ContributorPhoto view={view} width={width - left - s(2 * MARGIN)} height={s(PHOTO_H)} radius={14}>
            <View
              style={{ position: 'absolute', bottom: 0, width: '100%', height: s(SCRIM), backgroundImage: scrim }}
            />
            <ContributorNames
              view={view}
              sizes={['text-2xl', 'text-sm']}
              style={{ position: 'absolute', left: s(MARGIN), right: s(MARGIN), bottom: s(14) }}
            />
            <View style={{ position: 'absolute', top: s(10), left: s(10) }}>
              <DetailsActionButton
                {...a11yProps([view.idPrefix, 'back', 'button'], 'back')}
                variant="icon-secondary"
                icon={faArrowLeft}
                styling={styling}
                hasPreferredFocus
                onPress={Navigation.goBack}
              />
            </View>
          </ContributorPhoto>
          {view.isPlayable && <ArtistButtons view={view} styling={styling} />}
        </View>
      </View>
      <View>
        <GradientOverlay type="content-section" style={{ height: s(400) }} />
        {rails}
      </View>
    </>
  )
}

function ArtistButtons({ view, styling }: Omit<ContributorLayoutProps, 'rails'>) {
  const { onPlay, onShuffle } = useArtistPlayback()
  return (
    <View
      style={{
        flexDirection: 'row',
        justifyContent: 'flex-end',
        gap: s(8),
        marginTop: s(MARGIN),
        marginRight: s(MARGIN),
      }}
    >
      <DetailsActionButton
        {...a11yProps([view.idPrefix, 'shuffle', 'button'], 'shuffle')}
        variant="icon"
        buttonKey="button_2nd"
        icon={faShuffle}
        styling={styling}
        onPress={onShuffle}
      />
      <DetailsActionButton
        {...a11yProps([view.idPrefix, 'play', 'button'], 'play')}
        variant="icon"
        buttonKey="button"
        icon={faPlay}
        styling={styling}
        onPress={onPlay}
      />
    </View>
  )
}
