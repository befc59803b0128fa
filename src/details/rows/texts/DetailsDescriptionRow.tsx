import { ScreenNames } from '../../../app/routes/screenNames'
import { continueWatchingEpisode } from '../../../content/playback/continueWatching'
import { useDescription } from '../../../tiles/meta/description'
import type { DetailsRowProps } from '../rowProps'
import { TruncatedText, type TruncatedTextProps } from './TruncatedText'

type Props = DetailsRowProps &
  Pick<TruncatedTextProps, 'numberOfLines' | 'width' | 'setDescriptionHeight'> & { customText?: string }

/** The description of a title. If it is too long, a press opens it in a dialog. */
export function DetailsDescriptionRow({ item, type, seasonIndex, customText, ...look }: Props) {
  const season = type === ScreenNames.Seasons ? (seasonIndex ?? continueWatchingEpisode(item).seasonIndex) : undefined
  const { title, description } = useDescription({ type, item, customText, seasonIndex: season })
  return <TruncatedText {...look} text={description} title={title} />
}
