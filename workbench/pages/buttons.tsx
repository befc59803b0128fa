import { faHeart } from '@fortawesome/free-regular-svg-icons/faHeart'
import { faArrowLeft } from '@fortawesome/free-solid-svg-icons/faArrowLeft'
import { faBackwardStep } from '@fortawesome/free-solid-svg-icons/faBackwardStep'
import { faCartShopping } from '@fortawesome/free-solid-svg-icons/faCartShopping'
import { faCircleInfo } from '@fortawesome/free-solid-svg-icons/faCircleInfo'
import { faDownload } from '@fortawesome/free-solid-svg-icons/faDownload'
import { faForwardStep } from '@fortawesome/free-solid-svg-icons/faForwardStep'
import { faList } from '@fortawesome/free-solid-svg-icons/faList'
import { faPause } from '@fortawesome/free-solid-svg-icons/faPause'
import { faPlay } from '@fortawesome/free-solid-svg-icons/faPlay'
import { faShareNodes } from '@fortawesome/free-solid-svg-icons/faShareNodes'
import { useState } from 'react'
import { s } from '../../src/base/app/layout/sizes'
import { startNavigation } from '../../src/base/app/routes/navigation'
import { DetailsActionButton } from '../../src/kit/components/buttons/DetailsActionButton'
import { DetailsButton } from '../../src/kit/components/buttons/DetailsButton'
import { EmptyStateButton } from '../../src/kit/components/buttons/EmptyStateButton'
import { FocusableSwitch } from '../../src/kit/components/buttons/FocusableSwitch'
import { FormButton } from '../../src/kit/components/buttons/FormButton'
import { HeroButton } from '../../src/kit/components/buttons/HeroButton'
import { ModalButton } from '../../src/kit/components/buttons/ModalButton'
import { PlayerWideButton } from '../../src/kit/components/buttons/PlayerWideButton'
import { PWARound } from '../../src/kit/components/buttons/PWARound'
import { RailButton } from '../../src/kit/components/buttons/RailButton'
import { RoundPlayerButton } from '../../src/kit/components/buttons/RoundPlayerButton'
import { TileIconButton } from '../../src/kit/components/buttons/TileIconButton'
import { ScreenWrapper } from '../../src/kit/components/ScreenWrapper'
import { Text } from '../../src/kit/components/texts/Text'
import { FocusGroup } from '../../src/kit/focus/FocusGroup'
import { View } from '../../src/kit/focus/primitives'
import { ScrollView } from '../../src/kit/focus/scrolling/ScrollView'
import { useGlobalStyles } from '../../src/kit/styles/globalStyles'
import { Section } from '../Section'

const styling = {
  components: {
    button: { _id: 'primary' },
    button_2nd: { _id: 'quiet' },
    button_3rd: { _id: 'quiet' },
    button_5th: { _id: 'outlined' },
  },
}
const railStyling = { components: { button: { _id: 'outlined' } } }
const tile = { contentWidth: s(150), contentHeight: s(84) }

startNavigation('Favorites')

/** The buttons in their states. The line at the bottom counts the presses of each. */
export default function Buttons() {
  const [presses, setPresses] = useState<Record<string, number>>({})
  const [isOn, setOn] = useState(true)
  const { getSwitch } = useGlobalStyles()
  const count = (name: string) => () => setPresses(before => ({ ...before, [name]: (before[name] ?? 0) + 1 }))
  const counted = (focusKey: string) => ({ focusOptions: { focusKey }, onPress: count(focusKey) })

  return (
    <ScreenWrapper style={{ flex: 1, flexDirection: 'row' }}>
      <FocusGroup focusKey="side-menu" style={{ width: s(110), padding: s(12), gap: s(8) }}>
        {['Home', 'Favorites'].map(menu => (
          <ModalButton key={menu} labelKey={menu} styling={styling} {...counted(`menuitem-${menu}`)} />
        ))}
      </FocusGroup>
      <ScrollView style={{ flex: 1 }} contentContainerStyle={{ padding: s(16) }}>
        <Section name="Details">
          <DetailsButton
            variant="primary"
            styling={styling}
            text="continue"
            subtitle="S2 E4"
            progress={40}
            icon={faPlay}
            hasPreferredFocus
            {...counted('continue')}
          />
          <DetailsButton variant="primary" styling={styling} text="replay" showPlayIcon {...counted('replay')} />
          <DetailsButton variant="primary" styling={styling} text="trailer" disabled {...counted('disabled')} />
          <DetailsButton variant="primary" styling={styling} text="download" isLoading {...counted('loading')} />
          <DetailsButton
            variant="icon-secondary"
            styling={styling}
            icon={faHeart}
            {...counted('heart')}
            onLongPress={count('heart held')}
          />
          <DetailsButton
            variant="icon"
            styling={styling}
            icon={faShareNodes}
            literalText="Share"
            {...counted('share')}
          />
          <DetailsButton variant="icon" styling={styling} buttonKey="button_5th" icon={faList} {...counted('list')} />
        </Section>
        <Section name="Hero">
          <HeroButton
            variant="primary"
            styling={styling}
            text="play"
            icon={faPlay}
            progress={70}
            {...counted('hero')}
          />
          <HeroButton variant="primary" styling={styling} text="purchase_option" icon={faCartShopping} />
          <HeroButton variant="icon-secondary" styling={styling} text="more_info" icon={faCircleInfo} />
          <HeroButton variant="icon-secondary" styling={styling} icon={faHeart} />
        </Section>
        <Section name="Dialog, tile and switch">
          <ModalButton styling={styling} labelKey="ok" style={{ width: s(90) }} {...counted('ok')} />
          <ModalButton
            styling={styling}
            labelKey="cancel"
            loading
            style={{ width: s(90) }}
            {...counted('modal-loading')}
          />
          <TileIconButton
            styling={styling}
            icon={faCircleInfo}
            labelKey="more_info"
            idParts={['tile', 'info']}
            onPress={count('tile')}
          />
          <View style={{ flexDirection: 'row', gap: s(16) }}>
            <FocusableSwitch
              value={isOn}
              onValueChange={() => setOn(!isOn)}
              styling={getSwitch('switch')}
              focusOptions={{ focusKey: 'switch' }}
            />
            <FocusableSwitch
              value={false}
              disabled
              onValueChange={count('switch-disabled')}
              styling={getSwitch('switch')}
              focusOptions={{ focusKey: 'switch-disabled' }}
            />
          </View>
        </Section>
        <Section name="Form">
          <FormButton label="login" focusKey="login" testID="login" width={s(200)} onPress={count('login')} />
          <FormButton label="Deutsch" literalLabel isLoading width={s(200)} onPress={count('form-loading')} />
          <FormButton label="next" disabled width={s(200)} />
        </Section>
        <Section name="Player" top>
          <RoundPlayerButton styling={styling} icon={faArrowLeft} text="back" noMargin {...counted('back')} />
          <RoundPlayerButton styling={styling} icon={faBackwardStep} text="previous" textVisibility="always" />
          <RoundPlayerButton styling={styling} icon={faPause} text="pause" disabled {...counted('pause')} />
          <RoundPlayerButton styling={styling} icon={faForwardStep} text="next" />
          <RoundPlayerButton styling={styling} textIcon="1.25x" text="speed" />
          <RoundPlayerButton styling={styling} icon={faDownload} text="casting" casting />
          <PlayerWideButton styling={styling} icon={faList} text="episodes" />
          <PlayerWideButton styling={styling} icon={faList} />
          <PWARound styling={styling} icon={faPlay} context="player" />
          <PWARound styling={styling} icon={faHeart} />
        </Section>
        <Section name="Rail">
          <RailButton buttonType="More" styling={railStyling} sizing={tile} focusKey="more" onEnter={count('more')} />
          <RailButton buttonType="EPG" styling={railStyling} sizing={tile} />
        </Section>
        <Section name="Empty page">
          <EmptyStateButton text="favorites_movie_empty" hasPreferredFocus={false} />
        </Section>
        <Section name="Phone">
          <View style={{ width: s(200) }}>
            <DetailsActionButton
              variant="primary"
              styling={styling}
              text="continue"
              subtitle="S2 E4"
              progress={40}
              icon={faPlay}
            />
          </View>
          <View style={{ flexDirection: 'row', gap: s(16), alignItems: 'flex-start' }}>
            <DetailsActionButton variant="icon-secondary" styling={styling} text="watchlist" icon={faHeart} />
            <DetailsActionButton variant="icon" styling={styling} text="download" subtitle="1.2 GB" icon={faDownload} />
            <DetailsActionButton variant="icon-top" styling={styling} text="back" icon={faArrowLeft} />
          </View>
        </Section>
      </ScrollView>
      <Text testID="presses" style={{ position: 'absolute', right: s(8), bottom: s(8), color: '#fff', fontSize: s(9) }}>
        {Object.entries(presses)
          .map(([name, times]) => `${name}: ${times}`)
          .join(', ')}
      </Text>
    </ScreenWrapper>
  )
}
