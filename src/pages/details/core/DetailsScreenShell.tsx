// The base of the standard and miracle details pages: it loads the title, and provides its actions and their dialogs.
import { type ReactNode, useEffect, useEffectEvent, useMemo } from 'react'
import { useCurrentScreenName } from '../../../base/app/routes/currentScreen'
import { DialogCounterContext, useDialogCounter } from '../../../base/app/routes/page'
import type { ContentItem } from '../../../base/schemas/contentItem'
import { usePressGates } from '../../../elements/commerce/usePressGates'
import type { ProgressStyle } from '../../../kit/styles/elementStyles'
import type { DetailsItem } from '../../../services/details/detailsItem'
import { PageEpisodeContext } from '../../../services/details/pageEpisode'
import { type DetailsActionHandlers, detailsActions } from './actions'
import { DetailsFailure } from './DetailsFailure'
import { DetailsModals } from './DetailsModals'
import { useDetailsReducer } from './reducer'
import { useDetailsSharedValues } from './useDetailsSharedValues'

export type DetailsShellContext = {
  /** Missing until the title has loaded. */
  data: DetailsItem | undefined
  /** Set for a programme or a recording. */
  channel: ContentItem | undefined
  screenName: string
  progressStyle: ProgressStyle
  actions: DetailsActionHandlers
  isDialogOpen: boolean
}

type Props = {
  contentId?: string
  socialScreenName?: string
  onDataReady?: (isReady: boolean) => void
  children: (shell: DetailsShellContext) => ReactNode
}

export function DetailsScreenShell(props: Props) {
  const { contentId, socialScreenName, onDataReady, children } = props
  const routeName = useCurrentScreenName()
  const screenName = socialScreenName ?? routeName
  const { title, failure, originalItem, progressStyle } = useDetailsSharedValues(contentId, screenName)
  const { data, channel } = title ?? {}
  const { state, dispatch } = useDetailsReducer()
  const { gates, dialog } = usePressGates()
  const actions = useMemo(
    () => detailsActions({ screenName, title, originalItem, dispatch, gates }),
    [screenName, title, originalItem, dispatch, gates],
  )

  const [isDialogOpen, countDialogs] = useDialogCounter()
  const notifyReady = useEffectEvent(() => onDataReady?.(true))
  useEffect(() => {
    if (data) notifyReady()
  }, [data])

  if (failure) return <DetailsFailure text={failure} />
  return (
    <DialogCounterContext value={countDialogs}>
      <PageEpisodeContext value={title?.podcast}>
        {dialog}
        {data && <DetailsModals state={state} dispatch={dispatch} data={data} channel={channel} />}
        {children({ data, channel, screenName, progressStyle, actions, isDialogOpen })}
      </PageEpisodeContext>
    </DialogCounterContext>
  )
}
