import { ScreenNames } from '../../../../base/app/routes/screenNames'
import { useDescription } from '../../../../elements/tiles/meta/description'
import { continueWatchingEpisode } from '../../../../services/content/playback/continueWatching'
import type { DetailsRowProps } from '../rowProps'
import { TruncatedText, type TruncatedTextProps } from './TruncatedText'

type Props = DetailsRowProps & Pick<TruncatedTextProps, 'numberOfLines' | 'width'>

/** The description of a title, truncated if it is long. */
export function DetailsDescriptionRow({ item, type, seasonIndex, ...look }: Props) {
  const season = type === ScreenNames.Seasons ? (seasonIndex ?? continueWatchingEpisode(item).seasonIndex) : undefined
  const { title, description } = useDescription({ type, item, seasonIndex: season })
  return <TruncatedText {...look} text={description} title={title} />
}
