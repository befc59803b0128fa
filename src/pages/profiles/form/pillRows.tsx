// The settings of the profile form whose options are pills.
import type { ReactNode } from 'react'
import { memo } from '../../../base/app/layout/layoutMemo'
import { s } from '../../../base/app/layout/sizes'
import { testID } from '../../../base/app/testId'
import { useTranslation } from '../../../base/app/texts/useTranslation'
import { ChipRail } from '../../../elements/epg/filter/ChipRail'
import { FocusGroup } from '../../../kit/focus/FocusGroup'
import { View } from '../../../kit/focus/primitives'
import { SelectablePill } from './SelectablePill'
import type { FormValues } from './values'

type RowProps<Value> = {
  selected: Value
  onSelect: (value: Value) => void
  /** The first part of the pills' test ids. */
  prefix: string
}

/** The index is the age level of a profile. */
const AGE_LEVELS = [
  { label: 'kids', age: '<7' },
  { label: 'older_kids', age: '7+' },
  { label: 'teens', age: '13+' },
  { label: 'young_adults', age: '16+' },
  { label: 'adults', age: '18+' },
]

export const AgeRatingPills = memo(function AgeRatingPills({ selected, onSelect, prefix }: RowProps<number>) {
  const translate = useTranslation()
  return (
    <ChipRail testID={`${prefix}_age_rating_scrollview_element`} height={60} startAt={`age-rating-${selected}`}>
      {AGE_LEVELS.map(({ label, age }, level) => (
        <SelectablePill
          key={label}
          label={translate(label)}
          subtitle={age}
          value={level}
          selected={level === selected}
          onSelect={onSelect}
          focusKey={`age-rating-${level}`}
          testID={testID(prefix, 'age_rating', label, 'pill')}
          minWidth={s(102)}
        />
      ))}
    </ChipRail>
  )
})

type Language = { name?: string; code?: string }

export const LanguagePills = memo(function LanguagePills(props: RowProps<string> & { languages: readonly Language[] }) {
  const { languages, selected, onSelect, prefix } = props
  const isWrapped = languages.length > 3
  return (
    <Row startAt={`language-${languages.find(({ name }) => name === selected)?.code}`} isWrapped={isWrapped}>
      {languages.map(({ name = '', code }) => (
        <Cell key={code} isOwnWidth={isWrapped} maxPercent={150 / languages.length}>
          <SelectablePill
            label={name}
            value={name}
            selected={name === selected}
            onSelect={onSelect}
            focusKey={`language-${code}`}
            testID={testID(prefix, 'language', code, 'pill')}
            stretch={!isWrapped}
          />
        </Cell>
      ))}
    </Row>
  )
})

type ScreenSize = { name: string; value: FormValues['aspectRatio'] }

/** The choice of how videos fit the screen. */
export const ScreenSizePills = memo(function ScreenSizePills(
  props: RowProps<FormValues['aspectRatio']> & { options: readonly ScreenSize[] },
) {
  const { options, selected, onSelect, prefix } = props
  return (
    <Row startAt={`screen-size-${selected}`}>
      {options.map(({ name, value }) => (
        <Cell key={value}>
          <SelectablePill
            label={name}
            value={value}
            selected={value === selected}
            onSelect={onSelect}
            focusKey={`screen-size-${value}`}
            testID={testID(prefix, 'screen_size', value, 'pill')}
            stretch
          />
        </Cell>
      ))}
    </Row>
  )
})

const CLOCKS = ['AM/PM', '24 Hour'] as const

/** The choice between the 12-hour and the 24-hour clock. */
export const TimePills = memo(function TimePills({ selected, onSelect, prefix }: RowProps<FormValues['clock']>) {
  return (
    <Row startAt={`time-setting-${selected}`}>
      {CLOCKS.map(name => (
        <Cell key={name}>
          <SelectablePill
            label={name}
            value={name}
            selected={name === selected}
            onSelect={onSelect}
            focusKey={`time-setting-${name}`}
            testID={testID(prefix, 'time_setting', name, 'pill')}
            stretch
          />
        </Cell>
      ))}
    </Row>
  )
})

/** Left and right don't leave the row, and the selected pill gets the focus first. */
const Row = ({ startAt, isWrapped, children }: { startAt: string; isWrapped?: boolean; children: ReactNode }) => (
  <FocusGroup
    destinations={[startAt]}
    trapFocusLeft
    trapFocusRight
    style={{ flexDirection: 'row', flexWrap: isWrapped ? 'wrap' : 'nowrap', gap: s(isWrapped ? 8 : 10) }}
  >
    {children}
  </FocusGroup>
)

type CellProps = { isOwnWidth?: boolean; maxPercent?: number; children: ReactNode }

const Cell = ({ isOwnWidth, maxPercent, children }: CellProps) => (
  <View style={isOwnWidth ? undefined : { flex: 1, minWidth: 0, maxWidth: maxPercent && `${maxPercent}%` }}>
    {children}
  </View>
)
