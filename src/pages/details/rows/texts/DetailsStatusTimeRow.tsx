// The tags of a programme or a recording.
import { useMemo } from 'react'
import { useMinuteClock } from '../../../../base/app/clocks/minuteClock'
import { ScreenNames as S } from '../../../../base/app/routes/screenNames'
import { getTranslation } from '../../../../base/app/texts/texts'
import type { ContentItem } from '../../../../base/schemas/contentItem'
import { genresOfProgram } from '../../../../base/schemas/epg'
import { BigTag } from '../../../../elements/tiles/tags/BigTag'
import { ContentTag } from '../../../../elements/tiles/tags/ContentTag'
import { formatRating } from '../../../../elements/tiles/tags/formatRating'
import { TagsChannels } from '../../../../elements/tiles/tags/Genres'
import { getStatusColor } from '../../../../elements/tiles/tags/styles'
import { getRecordingTimeStatus, recordStatus } from '../../../../services/profiles/lists/recordings'
import { remindStatus } from '../../../../services/profiles/reminders/reminders'
import type { DetailsSubject } from '../rowProps'
import { TagRow } from './TagRow'

export function DetailsStatusTimeRow({ item: { program }, type, channel }: DetailsSubject & { channel?: ContentItem }) {
  const [isRecorded, isReminded] = useMemo(
    () => [program?.i !== undefined && recordStatus(program.i), remindStatus(program?.i)],
    [program],
  )
  const status = isRecorded && getRecordingTimeStatus(program)
  useMinuteClock(now => Math.floor(now / 60))
  const isOnChannel = type === S.Program && channel !== undefined
  if (!program || !(isOnChannel || type === S.Recording)) return null
  const year = program.mt?.ye
  const genres = genresOfProgram(program)
  return (
    <TagRow
      testID={`helpers_landscape_${type}_status_time_view_container`}
      style={{ flexShrink: 1 }}
      lead={isOnChannel && <ContentTag type="Channels" program={program} channel={channel} />}
      entries={[
        status && (
          <BigTag key="status" testID={`helpers_${status}_big`} variant="status" label={getTranslation(status)} />
        ),
        isOnChannel && isReminded && (
          <BigTag
            key="reminder"
            testID="helpers_reminder_big"
            label={getTranslation('reminded')}
            textColor="#ffffff"
            backgroundColor={getStatusColor('replay') || 'royalblue'}
          />
        ),
        year && <BigTag key="year" testID="helpers_year_big" label={year} formatLabel={String} />,
        genres.length > 0 && <TagsChannels key="genres" tags={genres} />,
        program.p && <BigTag key="age" testID="helpers_rating_big" label={program.p} formatLabel={formatRating} />,
      ]}
    />
  )
}
