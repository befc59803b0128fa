// A programme's details page inside a player.
import { useMemo } from 'react'
import { isPhone } from '../../../base/app/device/platform'
import { getPlayerHeight, getPlayerWidth, s } from '../../../base/app/layout/sizes'
import { ScreenNames } from '../../../base/app/routes/screenNames'
import type { EpgProgram } from '../../../base/schemas/epg'
import { usePressGates } from '../../../elements/commerce/usePressGates'
import type { ProgramModalProps } from '../../../elements/epg/inPlayer/guideActions'
import { useLandscapePlayerInsets } from '../../../elements/epg/inPlayer/useLandscapePlayerInsets'
import { FadeIn } from '../../../kit/components/FadeIn'
import { GradientOverlay } from '../../../kit/components/gradients/GradientOverlay'
import { View } from '../../../kit/focus/primitives'
import { ScrollView } from '../../../kit/focus/scrolling/ScrollView'
import { useProgressStyles } from '../../../kit/styles/elementStyles'
import type { DetailsItem } from '../../../services/details/detailsItem'
import { DetailsButtonRow } from '../buttons/DetailsButtonRow'
import type { DetailsButtonHandlers } from '../buttons/entry'
import { detailsActions } from '../core/actions'
import { DetailsModals } from '../core/DetailsModals'
import { useDetailsReducer } from '../core/reducer'
import { ProgramBackdrop } from '../rows/backdrop/ProgramBackdrop'
import { ActorsRowImages } from '../rows/cast/ActorsRowImages'
import { DetailsLogoRow } from '../rows/DetailsLogoRow'
import { ProgressRow } from '../rows/ProgressRow'
import type { DetailsStyling } from '../rows/rowProps'
import { DetailsDescriptionRow } from '../rows/texts/DetailsDescriptionRow'
import { DetailsMetaRow } from '../rows/texts/DetailsMetaRow'
import { DetailsStatusTimeRow } from '../rows/texts/DetailsStatusTimeRow'

const type = ScreenNames.Program

/** `program` is the programme in `choice` with its details. */
type Props = ProgramModalProps & { program: EpgProgram; styling: DetailsStyling }

export function ProgramDetails({ choice, program, styling, closeModal, ...player }: Props) {
  const { channel } = choice
  const item = useMemo(() => ({ ...channel, program }) as DetailsItem, [channel, program])
  const { state, dispatch } = useDetailsReducer()
  const { gates, dialog } = usePressGates()
  const progressStyle = useProgressStyles()
  const insets = useLandscapePlayerInsets()

  const actions = detailsActions({
    screenName: type,
    title: { data: item, channel },
    originalItem: channel,
    gates,
    dispatch,
  })
  const closeAndPlay = (start: () => void) => {
    closeModal()
    start()
  }
  const playIfSubscribed = (start: () => void) => (channel.upsell ? gates.offerUpsell() : closeAndPlay(start))
  const handlers: DetailsButtonHandlers = {
    onPressPlay: () => playIfSubscribed(() => player.onPressPlay(choice)),
    onPressPlayCatchupTV: startType => playIfSubscribed(() => player.onPressPlayCatchupTV(choice, startType)),
    onPressPlayRecording: () => closeAndPlay(() => player.onPressPlayRecording(choice)),
    onPressRemind: actions.handleRemind,
    onPressRecording: actions.handleRecording,
    onPressPurchase: actions.handlePurchase,
    onPressBack: closeModal,
  }

  const row = { item, type, styling }
  return (
    <>
      <ProgramBackdrop item={item} type={type} channel={channel} />
      <GradientOverlay type="details-standard" />
      <GradientOverlay type="vod" />
      <ScrollView
        testID="program_content_scrollview_element"
        contentContainerStyle={{
          paddingTop: isPhone() ? 5 : 30,
          paddingLeft: s(isPhone() ? 35 : 75) + insets.left,
          paddingRight: s(isPhone() ? 20 : 0) + insets.right,
          paddingBottom: s(40),
        }}
      >
        <FadeIn duration={2000} style={{ gap: s(8) }}>
          <View style={{ minHeight: 0.3 * getPlayerHeight(), justifyContent: 'flex-end' }}>
            <DetailsLogoRow {...row} channel={channel} />
          </View>
          <DetailsStatusTimeRow {...row} channel={channel} />
          <DetailsMetaRow {...row} />
          <ProgressRow {...row} progressStyle={progressStyle} />
          <DetailsDescriptionRow {...row} numberOfLines={3} width={isPhone() ? 0.6 * getPlayerWidth() : undefined} />
        </FadeIn>
        <DetailsButtonRow {...row} channel={channel} handlers={handlers} />
        <ActorsRowImages {...row} menuPadding={false} />
      </ScrollView>
      <DetailsModals state={state} dispatch={dispatch} data={item} channel={channel} />
      {dialog}
    </>
  )
}
