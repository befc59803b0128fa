import { ScreenNames } from '../../../app/routes/screenNames'
import { continueWatchingEpisode } from '../../../content/playback/continueWatching'
import { useDescription } from '../../../tiles/meta/description'
import type { DetailsRowProps } from '../rowProps'
import { TruncatedText, type TruncatedTextProps } from './TruncatedText'

type Props = DetailsRowProps &
  Pick<TruncatedTextProps, 'numberOfLines' | 'width' | 'setDescriptionHeight'> & { customText?: string }

/** The text about a title, which opens in a dialog where it is too long. */
export function DetailsDescriptionRow({ item, type, seasonIndex, customText, ...look }: Props) {
  const season = type === ScreenNames.Seasons ? (seasonIndex ?? continueWatchingEpisode(item).seasonIndex) : undefined
  const { title, description } = useDescription({ type, item, customText, seasonIndex: season })
  return <TruncatedText {...look} text={description} title={title} />
}
