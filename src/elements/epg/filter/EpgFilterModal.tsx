// The dialog in which a viewer chooses the genres and hours of the programme filter.

import { useState } from 'react'
import { isPhone } from '../../../base/app/device/platform'
import { getFontSize } from '../../../base/app/layout/fontSize'
import { s } from '../../../base/app/layout/sizes'
import { appStore } from '../../../base/app/stores/appStore'
import { profileStore } from '../../../base/app/stores/profileStore'
import { a11yProps, testID } from '../../../base/app/testId'
import { formatInterval } from '../../../base/app/texts/hourLabels'
import { getTranslation } from '../../../base/app/texts/texts'
import { ButtonFrame } from '../../../kit/components/buttons/ButtonFrame'
import { type ButtonStyling, buttonLook } from '../../../kit/components/buttons/buttonLook'
import { ModalButton } from '../../../kit/components/buttons/ModalButton'
import { xmark } from '../../../kit/components/icons/glyphs'
import { Icon } from '../../../kit/components/icons/Icon'
import { LiveRegion } from '../../../kit/components/texts/LiveRegion'
import { Text } from '../../../kit/components/texts/Text'
import { FocusGroup } from '../../../kit/focus/FocusGroup'
import { View } from '../../../kit/focus/primitives'
import { BottomSheet } from '../../../kit/modals/BottomSheet'
import { modalCardStyle } from '../../../kit/modals/cardStyle'
import { DialogTexts } from '../../../kit/modals/DialogLayer'
import { ModalShell } from '../../../kit/modals/ModalShell'
import { ModalInfoBanner } from '../../../kit/modals/questions/ModalInfoBanner'
import { getModalButtonGap, getModalOuterPadding } from '../../../kit/modals/spacing'
import { getGlobalStyles, type ModalStyle } from '../../../kit/styles/globalStyles'
import { submitProfileChange } from '../../../services/profiles/documentSync'
import { CHIP_GAP, ChipRail } from './ChipRail'
import { FilterChip } from './FilterChip'
import { getUniqueTagsFromEpg } from './filterEpg'
import {
  applyIntervalChange,
  INTERVAL_LENGTHS,
  type Interval,
  intervalLength,
  intervalsOfLength,
  isIntervalSet,
} from './interval'
import { useSavedFilter } from './useSavedFilter'

type Props = {
  /** Styling of the rail that the filter belongs to. */
  styling: ButtonStyling
  onPressClose: () => void
}

export function EpgFilterModal(props: Props) {
  const modal = getGlobalStyles().getModal(appStore.getState().application.theme?.modals?.parental)
  const form = <FilterForm {...props} modal={modal} />
  if (isPhone()) {
    return (
      <BottomSheet onClose={props.onPressClose} backgroundColor={modal.background_color} dismissible heightShare={0.85}>
        <View testID="epgFilterModal_view_container" style={{ padding: getModalOuterPadding(), paddingTop: 0 }}>
          {form}
        </View>
      </BottomSheet>
    )
  }
  return (
    <ModalShell onClose={props.onPressClose}>
      <View
        testID="epgFilterModal_view_container"
        style={{
          width: s(602),
          maxWidth: '100%',
          padding: getModalOuterPadding(),
          ...modalCardStyle(modal),
        }}
      >
        {form}
      </View>
    </ModalShell>
  )
}

const ALL_GENRES = '__all_genres__'

function FilterForm({ styling, modal, onPressClose }: Props & { modal: ModalStyle }) {
  const saved = useSavedFilter()
  const [genres] = useState(getUniqueTagsFromEpg)
  const [selection, setSelection] = useState(saved.category)
  const [interval, setInterval] = useState(saved.times)
  const [length, setLength] = useState(() => intervalLength(saved.times))
  const [missing, setMissing] = useState({ genre: false, interval: false })
  const { clock } = profileStore.getState().currentProfile

  const hasAllGenres = selection.length === genres.length
  const [firstGenre] = useState(() => (!hasAllGenres && genres.find(genre => selection.includes(genre))) || ALL_GENRES)
  const toggle = (genre: string) =>
    setSelection(selection.includes(genre) ? selection.filter(other => other !== genre) : [...selection, genre])
  const chooseLength = (hours: number) => {
    setLength(hours)
    setInterval(applyIntervalChange(interval, hours))
  }
  const saveData = () => {
    const unset = { genre: selection.length === 0, interval: !isIntervalSet(interval) }
    if (unset.genre || unset.interval) return setMissing(unset)
    void submitProfileChange({ kind: 'epgFilter', filter: { timeInterval: [...interval], category: [...selection] } })
    onPressClose()
  }

  const chip = (kind: string, key: string | number) => {
    const id = testID('epgfilter_modal', kind, 'chip', key)
    return { styling, testID: id, focusOptions: { focusKey: `filter-${kind}-${key}` } }
  }
  const isSelectedInterval = ([start, end]: Interval) => start === interval[0] && end === interval[1]
  const text = { color: modal.title_color, fontWeight: modal.title_bold ? 'bold' : 'normal' } as const
  const label = { ...text, fontSize: getFontSize('text-lg'), marginTop: s(14), marginBottom: s(6) }
  const button = (name: 'cancel' | 'save') => ({
    styling: modal,
    labelKey: name,
    testID: `epgFilterModal_${name}_button_action`,
    focusOptions: { focusKey: `modal-${name}` },
    style: { flex: 1 },
  })

  return (
    <>
      <View
        testID="epgFilterModal_title_row"
        style={{ flexDirection: 'row', alignItems: 'center', marginBottom: s(10) }}
      >
        <DialogTexts>
          <Text
            testID="epgFilterModal_title_label"
            role="heading"
            aria-level={2}
            style={[
              { ...text, flex: 1, fontSize: getFontSize('text-2xl') },
              isPhone() && { marginLeft: s(CLOSE_BUTTON_SIZE), textAlign: 'center' },
            ]}
          >
            {getTranslation('filter_parameters')}
          </Text>
        </DialogTexts>
        {isPhone() && <CloseButton styling={styling} color={modal.title_color} onPress={onPressClose} />}
      </View>
      <LiveRegion>
        {missing.genre && (
          <ModalInfoBanner
            variant="error"
            textKey="no_category_selected"
            testID="epgFilterModal_category_error_banner"
          />
        )}
        {missing.interval && (
          <ModalInfoBanner
            variant="error"
            textKey="no_time_interval_selected"
            testID="epgFilterModal_time_error_banner"
          />
        )}
      </LiveRegion>
      <FocusGroup focusKey="filter-parameters">
        <ChipRail testID="epgFilterModal_genre_rail" startAt={`filter-genre-${firstGenre}`}>
          <FilterChip
            {...chip('genre', ALL_GENRES)}
            label={getTranslation('all_genres')}
            selected={hasAllGenres && genres.length > 0}
            hasPreferredFocus={firstGenre === ALL_GENRES}
            onPress={() => setSelection(hasAllGenres ? [] : genres)}
          />
          {genres.map(genre => (
            <FilterChip
              key={genre}
              {...chip('genre', genre)}
              label={genre}
              selected={selection.includes(genre)}
              hasPreferredFocus={genre === firstGenre}
              onPress={() => toggle(genre)}
            />
          ))}
        </ChipRail>

        <Text testID="epgFilterModal_length_label" style={label}>
          {getTranslation('length_of_interval')}
        </Text>
        <FocusGroup
          destinations={[`filter-length-${length}`]}
          trapFocusLeft
          trapFocusRight
          style={{ flexDirection: 'row', gap: s(CHIP_GAP) }}
        >
          {INTERVAL_LENGTHS.map(hours => (
            <FilterChip
              key={hours}
              {...chip('length', hours)}
              label={String(hours)}
              selected={hours === length}
              style={{ flex: 1 }}
              onPress={() => chooseLength(hours)}
            />
          ))}
        </FocusGroup>

        <Text testID="epgFilterModal_interval_label" style={label}>
          {getTranslation('interval')}
        </Text>
        <ChipRail
          key={length}
          testID="epgFilterModal_interval_rail"
          startAt={isIntervalSet(interval) ? `filter-time-${interval[0]}` : undefined}
        >
          {intervalsOfLength(length).map(hours => (
            <FilterChip
              key={hours[0]}
              {...chip('time', hours[0] ?? 0)}
              label={formatInterval(hours, clock)}
              selected={isSelectedInterval(hours)}
              onPress={() => setInterval(hours)}
            />
          ))}
        </ChipRail>

        <FocusGroup style={{ flexDirection: 'row', gap: getModalButtonGap(), marginTop: s(20) }}>
          {!isPhone() && <ModalButton {...button('cancel')} onPress={onPressClose} />}
          <ModalButton {...button('save')} onPress={saveData} />
        </FocusGroup>
      </FocusGroup>
    </>
  )
}

const CLOSE_BUTTON_SIZE = 32

function CloseButton({ styling, color, onPress }: { styling: ButtonStyling; color?: string; onPress: () => void }) {
  const size = s(CLOSE_BUTTON_SIZE)
  const { backgroundColor } = buttonLook(styling, 'button_2nd').box
  return (
    <ButtonFrame
      {...a11yProps(['epgfilter_modal', 'close', 'button'], 'close')}
      style={{ width: size, height: size, borderRadius: size / 2, backgroundColor }}
      onPress={onPress}
    >
      <Icon icon={xmark} color={color} size={getFontSize('text-lg')} />
    </ButtonFrame>
  )
}
