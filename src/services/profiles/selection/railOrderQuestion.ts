import { affinityStore } from '../../../base/app/stores/affinityStore'
import { appStore } from '../../../base/app/stores/appStore'
import type { Profile } from '../../../base/schemas/profiles'
import { updateProfile } from '../allProfiles'
import { resolveRailContentType, wouldReorder } from '../taste/railOrder'

/** Doesn't ask again after the viewer has decided. */
export async function askAboutRailOrder(profile: Profile, ask: () => Promise<boolean>): Promise<void> {
  const { settings, screens } = appStore.getState().application
  const { ranked, scores } = affinityStore.getState()
  if (settings?.enable_generative_ui !== true || profile.affinityOptInAsked === true || !ranked) return
  const elements = (screens ?? []).flatMap(({ content }) => content ?? [])
  if (!wouldReorder(elements, resolveRailContentType, scores)) return
  const affinityEnabled = await ask()
  affinityStore.setState({ applyEnabled: affinityEnabled })
  void updateProfile(profile.id ?? '', { affinityEnabled, affinityOptInAsked: true })
}
