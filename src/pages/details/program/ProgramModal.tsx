// A programme's details on top of a player.
import { getFontSize } from '../../../base/app/layout/fontSize'
import { s } from '../../../base/app/layout/sizes'
import { useBackHandler } from '../../../base/app/routes/backHandler'
import { findScreen } from '../../../base/app/routes/currentScreen'
import { useAppStore } from '../../../base/app/stores/appStore'
import { a11yProps } from '../../../base/app/testId'
import { getTranslation } from '../../../base/app/texts/texts'
import type { ProgramModalProps } from '../../../elements/epg/inPlayer/guideActions'
import { ButtonFrame } from '../../../kit/components/buttons/ButtonFrame'
import { Text } from '../../../kit/components/texts/Text'
import { FocusPressable } from '../../../kit/focus/FocusPressable'
import { Overlay } from '../../../kit/focus/Overlay'
import { ActivityIndicator, StyleSheet, View } from '../../../kit/focus/primitives'
import { useProgramDetails } from '../../../services/details/useProgramDetails'
import type { DetailsStyling } from '../rows/rowProps'
import { ProgramDetails } from './ProgramDetails'

const CENTRED = { flex: 1, alignItems: 'center', justifyContent: 'center' } as const

export function ProgramModal(props: ProgramModalProps) {
  const { choice, closeModal } = props
  const state = useProgramDetails(choice.channel._id, choice.program)
  const styling = useAppStore(({ application }) => {
    const hero = findScreen(application, 'Program Details')?.hero?.[0]
    return (hero?.details_top ?? hero?.details_sleek ?? hero?.details_miracle) as DetailsStyling | undefined
  })
  useBackHandler(() => {
    closeModal()
    return true
  }, [closeModal])
  return (
    <Overlay hostName="player-portal-host" onError={closeModal}>
      <View
        testID="program_modal"
        role="dialog"
        aria-label={choice.program.n}
        style={[StyleSheet.absoluteFill, { backgroundColor: '#000000' }]}
      >
        {state.status === 'loading' ? (
          <View testID="program_loading_view_container" style={CENTRED}>
            <FocusPressable
              focusOptions={{ focusKey: 'program-loading', isPlaceholder: true, hasPreferredFocus: true }}
            >
              <ActivityIndicator color="#ffffff" />
            </FocusPressable>
          </View>
        ) : state.status === 'ready' && styling ? (
          <ProgramDetails {...props} program={state.program} styling={styling} />
        ) : (
          <Unavailable title={choice.program.n} onClose={closeModal} />
        )}
      </View>
    </Overlay>
  )
}

function Unavailable({ title, onClose }: { title: string | undefined; onClose: () => void }) {
  return (
    <View testID="program_unavailable_view_container" style={[CENTRED, { gap: s(20), padding: s(40) }]}>
      {title && (
        <Text
          testID="program_unavailable_title_text"
          style={{ color: '#ffffff', textAlign: 'center', fontSize: getFontSize('text-2xl') }}
        >
          {title}
        </Text>
      )}
      <ButtonFrame
        {...a11yProps(['program_details', 'close', 'button'], 'close')}
        hasPreferredFocus
        focusOptions={{ focusKey: 'program-details-close' }}
        style={{
          height: s(36),
          paddingHorizontal: s(30),
          borderRadius: s(4),
          backgroundColor: 'rgba(255, 255, 255, 0.1)',
        }}
        onPress={onClose}
      >
        <Text style={{ color: '#ffffff', fontSize: getFontSize('text-base') }}>{getTranslation('close')}</Text>
      </ButtonFrame>
    </View>
  )
}
