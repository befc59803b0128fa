import { screenPartRegistry } from '../../../base/app/registries'
import type { Route } from '../../../base/app/routes/routeTree'

type Props = { route: Route; type: string }

/** The code of the audio players is loaded separately from the pages that open them. */
function RegisteredPlayer({ name, ...props }: Props & { name: string }) {
  const Screen = screenPartRegistry.get(name)
  return Screen && <Screen {...props} />
}

export const AudioPlayer = (props: Props) => <RegisteredPlayer name="AudioPlayerScreen" {...props} />
export const FeedPlayer = (props: Props) => <RegisteredPlayer name="FeedStandard" {...props} />
