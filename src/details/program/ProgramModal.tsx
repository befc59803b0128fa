// A programme's details on top of a running player. If they can't be shown, there is still a close button.
import { getFontSize } from '../../app/layout/fontSize'
import { s } from '../../app/layout/sizes'
import { useBackHandler } from '../../app/routes/backHandler'
import { findScreen } from '../../app/routes/currentScreen'
import { useAppStore } from '../../app/stores/appStore'
import { a11yProps } from '../../app/testId'
import { getTranslation } from '../../app/texts/texts'
import { ButtonFrame } from '../../components/buttons/ButtonFrame'
import { Text } from '../../components/texts/Text'
import type { ProgramModalProps } from '../../epg/inPlayer/guideActions'
import { FocusPressable } from '../../focus/FocusPressable'
import { Overlay } from '../../focus/Overlay'
import { ActivityIndicator, StyleSheet, View } from '../../focus/primitives'
import type { DetailsStyling } from '../rows/rowProps'
import { useProgramDetails } from '../service/useProgramDetails'
import { ProgramDetails } from './ProgramDetails'

/**
 * `as const` keeps the values as literals; as plain strings they wouldn't fit the style types.
 */
const CENTRED = { flex: 1, alignItems: 'center', justifyContent: 'center' } as const

/**
 * Passes through loading to either the details or the notice with the close button. An error
 * caught by the overlay closes the dialog, so it doesn't stay over the player.
 */
export function ProgramModal(props: ProgramModalProps) {
  const { choice, closeModal } = props
  const state = useProgramDetails(choice.channel._id, choice.program)
  // Takes the styling from the first hero of the application's programme screen, trying the top,
  // sleek and miracle variants in that order. If none is set the result is undefined, and the
  // notice is shown even though the programme itself has loaded. The selector hands out an object
  // already in the store and builds no new one.
  const styling = useAppStore(({ application }) => {
    const hero = findScreen(application, 'Program Details')?.hero?.[0]
    return (hero?.details_top ?? hero?.details_sleek ?? hero?.details_miracle) as DetailsStyling | undefined
  })
  // The handler depends on `closeModal`, so it doesn't go on calling an outdated one.
  useBackHandler(() => {
    closeModal()
    return true
  }, [closeModal])
  // While loading, a placeholder holds the focus, so that it lies in the dialog before there is a
  // button to press. The last branch catches a failed load as well as missing styling, and takes
  // the name from `choice`, which is known without the loaded details.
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

/**
 * The name may be missing, and then the button stands alone. It asks for the focus, so a remote
 * control can close the dialog at once.
 */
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
