import { screenPartRegistry } from '../../app/registries'
import type { Route } from '../../app/routes/routeTree'

type Props = { route: Route; type: string }

/** The code of the audio players is loaded apart from the pages that lead to them. */
function Part({ name, ...props }: Props & { name: string }) {
  const Screen = screenPartRegistry.get(name)
  return Screen && <Screen {...props} />
}

export const AudioPlayer = (props: Props) => <Part name="AudioPlayerScreen" {...props} />
export const FeedPlayer = (props: Props) => <Part name="FeedStandard" {...props} />
