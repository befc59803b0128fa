// The actions of a hero's buttons.
import { findContentAdapter, getContentAdapter, getSubItemAdapter } from '../../../base/app/items/contentAdapters'
import { Navigation } from '../../../base/app/routes/navigation'
import type { ContentItem } from '../../../base/schemas/contentItem'
import type { EpgProgram } from '../../../base/schemas/epg'
import { isSubItemData } from '../../../base/schemas/subItem'
import { directPlayGates, offeredTypeOf } from '../../../services/commerce/directPlay'
import type { ListedItem } from '../../../services/content/catalogue/contentLists'
import { findCurrentChannelProgram } from '../../../services/content/guide/channelProgram'
import { cancelPendingMiniPlayerPresses } from '../../../services/content/playback/miniPlayerPress'
import { effectivePlayDirectly, pressTargetOf } from '../../../services/content/playback/playRules'
import { playerCallbacks } from '../../../services/player/playerCallbacks'
import { passGates } from '../../commerce/passGates'
import type { PressGates } from '../../commerce/usePressGates'
import type { HeroStyling } from '../items/heroStyling'
import type { HeroButtonName } from './heroButtons'
import { resumeCourse, resumeSeries } from './resume'

export type HeroActions = ReturnType<typeof heroActions>

/** `time`: the time for which the hero shows its programmes (`useHeroTime`). */
export type HeroButtonRowProps = {
  item: ListedItem
  program?: EpgProgram
  time: number
  styling: HeroStyling
  actions: HeroActions
}

const RESUMES = new Map([
  ['Series', resumeSeries],
  ['Courses', resumeCourse],
])

const adapterOf = ({ _contentType }: ContentItem) => findContentAdapter(_contentType)

export function heroActions(styling: HeroStyling, gates: PressGates) {
  function onPressInformation(item: ListedItem): void {
    cancelPendingMiniPlayerPresses()
    if (isSubItemData(item)) getSubItemAdapter(item._contentType).navigateToDetails(item)
    else adapterOf(item)?.navigateToDetails(item)
  }

  function onPressPurchase(item: ContentItem): void {
    cancelPendingMiniPlayerPresses()
    // A title outside the subscription wouldn't play even after its purchase, so a larger subscription is offered
    // instead.
    if (item.upsell) gates.offerUpsell()
    else gates.offerPurchase(item, offeredTypeOf(item), () => start(item))
  }

  function start(item: ContentItem, params?: { startType: 'continue' }): void {
    cancelPendingMiniPlayerPresses()
    const isClosed = directPlayGates(item, pressTargetOf(item._contentType, styling.content))
    passGates({ sequence: 'hero', gates, item, type: offeredTypeOf(item), isClosed }, () => {
      const adapter = adapterOf(item)
      const resume = RESUMES.get(item._contentType)
      if (adapter && resume) {
        if (params) adapter.setNavState({ item })
        Navigation.push(adapter.playerRoute, params)
        playerCallbacks.setFetchTask(() => resume(item._id))
      } else adapter?.play(item, params)
    })
  }

  return {
    onPressInformation,
    onPressPurchase,
    onPressPlay: (item: ContentItem) => start(item),
    onPressTrailer(item: ContentItem): void {
      const adapter = adapterOf(item)
      adapter?.setNavState({ item })
      adapter?.navigateToPlayer({ startType: 'trailer' })
    },
    onPressContinue(item: ContentItem): void {
      if (effectivePlayDirectly(item._contentType, styling.content.play_directly))
        start(item, { startType: 'continue' })
      else onPressInformation(item)
    },
    onPressPlayCatchupTV(startType: string, channel: ContentItem): void {
      if (channel.upsell) {
        gates.offerUpsell()
        return
      }
      const { programList, programIndex: onAir } = findCurrentChannelProgram(channel)
      const programIndex = Math.max(onAir, 0)
      const program = programList[programIndex]
      getContentAdapter('Channels').playCatchup(channel, {
        startType,
        ...(program && { program, programIndex, programList }),
      })
    },
  }
}

export function pressHeroButton(name: HeroButtonName, item: ListedItem, actions: HeroActions): void {
  if (name === 'information' || isSubItemData(item)) actions.onPressInformation(item)
  else if (name === 'continue') actions.onPressContinue(item)
  else if (name === 'restart') actions.onPressPlayCatchupTV('start', item)
  else if (name === 'purchase_option') actions.onPressPurchase(item)
  else actions.onPressPlay(item)
}
